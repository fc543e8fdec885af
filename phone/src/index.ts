/**
 * Everything that a file of scenarios uses. Importing this module sets up the native side, before the bundle
 * is loaded.
 */
import './runtime/engine';
import './fabric/ui-manager';
import './views';

export * from '@veltrane/blocks/testing/markup';
export { linesOf } from './fabric/letters';
export type { View } from './fabric/view';
export { clipboard, links } from './modules';
export { offeredActions } from './modules/action-sheet';
export { gestureAround, gesturesAround } from './modules/gestures';
export { host, resetHost } from './modules/host';
export { answering, emitDeviceEvent } from './modules/module';
export { emit } from './fabric/events';
export { beBusy, now, wait } from './runtime/loop';
export {
	bundled,
	counts,
	heapSize,
	measure,
	modulesRun,
	natively,
	scriptTime,
} from './runtime/meter';
export { picture } from './pictures/picture';
export { allowFault, fault, hasFaults, log } from './runtime/report';
export { device, isIOS, type Manner, MANNERS, setup } from './runtime/setup';
export { expect, scenario } from './scenario';
export { handOver, mount, open, savedHtml, unmount } from './user/editor';
export { drag, swipeSheetDown } from './user/drag';
export { enter, tabBack, tabStops } from './user/keys';
export { choose, escape, heard, listen, reading } from './user/listen';
export { illegible, setTextSize } from './user/legible';
export { field, fields, find, findAll, outline, views } from './user/look';
export { misplaced } from './user/misplaced';
export { hold, isInReach, middleOf, reveal, scroll, tap, tapAt, touch } from './user/touch';
export { SITE, answerMedia, finishUpload, reportUpload } from './user/uploads';
export { fill, focused, paste, press, submit, tapInto, type } from './user/write';
export { focusedView } from './views/keyboard';
export { understood } from './views/marquet';
export { refuseSheets, sheets } from './views/modal';
export { scrollTo } from './views/scroll-view';
