import { readChoices } from './choices';

// A real phone needs no drawn one around the editor.
const isPhone = matchMedia('(pointer: coarse) and ((width < 600px) or (height < 600px))').matches;
const choices = readChoices(isPhone ? `${location.search}&bare` : location.search);

/** Each way to look at the editor is loaded by itself: a page of views must not wait for an editor. */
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
