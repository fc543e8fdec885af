// Installs an announcer that makes the page's screen reader read out messages.
import { type Politeness, setAnnouncer } from '..';

/**
 * Adds an invisible element to the page. Screen readers read out what changes in such an element after it was
 * added.
 */
function addLiveRegion(politeness: Politeness): HTMLElement {
	const region = document.body.appendChild(document.createElement('div'));
	region.ariaLive = politeness;
	region.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
	// This attribute marks the element for dialogs: they make the rest of the page inert, but not this
	// element.
	region.dataset.liveAnnouncer = '';
	return region;
}

const regions = { polite: addLiveRegion('polite'), assertive: addLiveRegion('assertive') };

setAnnouncer((message, politeness) => {
	// Each message gets a new element, because the same text in the same element would be no change.
	const words = document.createElement('p');
	words.textContent = message;
	regions[politeness].replaceChildren(words);
});
