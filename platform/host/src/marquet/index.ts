export { tagOf } from './all-events';
export * from './contract';
export { drawFirst, hearOnceDrawn, hearPress } from './drawing';
export {
	blurFocusedInput,
	followKeyboard,
	forgetGone,
	forgetMove,
	gain,
	getReceiver,
	isMoving,
	leave,
	noteMove,
} from './keyboard';
export { MarquetView } from './marquet-view';
export { afterMoments } from './moments';
