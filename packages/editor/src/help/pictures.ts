// Screenshots of the editor, which are taken by preview/help-pictures.mjs.
import addDark from './images/add-dark.png';
import addLight from './images/add-light.png';
import collageDark from './images/block-layout-collage-dark.png';
import collageLight from './images/block-layout-collage-light.png';
import buildLayoutsDark from './images/build-layouts-dark.png';
import buildLayoutsLight from './images/build-layouts-light.png';
import dragAndDropDark from './images/drag-and-drop-dark.png';
import dragAndDropLight from './images/drag-and-drop-light.png';
import embedMediaDark from './images/embed-media-dark.png';
import embedMediaLight from './images/embed-media-light.png';
import moveDark from './images/move-dark.png';
import moveLight from './images/move-light.png';
import optionsDark from './images/options-dark.png';
import optionsLight from './images/options-light.png';
import richTextDark from './images/rich-text-dark.png';
import richTextLight from './images/rich-text-light.png';
import settingsDark from './images/settings-dark.png';
import settingsLight from './images/settings-light.png';

export const pictures = {
	collage: { source: collageLight, sourceDarkMode: collageDark },
	richText: { source: richTextLight, sourceDarkMode: richTextDark },
	embedMedia: { source: embedMediaLight, sourceDarkMode: embedMediaDark },
	buildLayouts: { source: buildLayoutsLight, sourceDarkMode: buildLayoutsDark },
	add: { source: addLight, sourceDarkMode: addDark },
	dragAndDrop: { source: dragAndDropLight, sourceDarkMode: dragAndDropDark },
	move: { source: moveLight, sourceDarkMode: moveDark },
	options: { source: optionsLight, sourceDarkMode: optionsDark },
	settings: { source: settingsLight, sourceDarkMode: settingsDark },
};
