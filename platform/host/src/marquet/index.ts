export { tagOf } from './all-events';
export * from './contract';
export { drawFirst, hearOnceDrawn, hearPress, onceDrawn } from './drawing';
export {
	blurFocusedInput,
	followKeyboard,
	forgetGone,
	gain,
	getReceiver,
	isAwaited,
	leave,
	receiverOf,
} from './keyboard';
export { MarquetView } from './marquet-view';
