import { readChoices } from './choices';

// On a real phone, the preview shows only the editor, without a drawn device around it.
const isPhone = matchMedia('(pointer: coarse) and ((width < 600px) or (height < 600px))').matches;
const choices = readChoices(isPhone ? `${location.search}&bare` : location.search);

/**
 * Shows a page of views, the editor alone, or the device with the host's controls. Each is loaded separately,
 * so that a page of views doesn't have to wait for the editor.
 */
async function start(root: HTMLElement) {
	if (choices.page !== undefined) {
		const { showPage } = await import('./gallery/gallery');
		await showPage(root, choices);
	} else if (choices.bare) {
		const { showPhone } = await import('./phone/show-phone');
		await showPhone(root, choices);
	} else {
		const { showStudio } = await import('./studio/studio');
		showStudio(root);
	}
}

void start(document.getElementById('root')!);
