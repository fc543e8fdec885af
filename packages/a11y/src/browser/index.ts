// Lets a page's screen reader hear what is announced.
import { type Politeness, setAnnouncer } from '..';

/** An unseen place of the page. What changes in it is read out, if it was there before. */
function addLiveRegion(politeness: Politeness): HTMLElement {
	const region = document.body.appendChild(document.createElement('div'));
	region.ariaLive = politeness;
	region.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
	// A dialog makes the rest of the page inert, but not this.
	region.dataset.liveAnnouncer = '';
	return region;
}

const regions = { polite: addLiveRegion('polite'), assertive: addLiveRegion('assertive') };

setAnnouncer((message, politeness) => {
	// An element of its own, as the same words again would be no change.
	const words = document.createElement('p');
	words.textContent = message;
	regions[politeness].replaceChildren(words);
});
