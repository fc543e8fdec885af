export { tagOf } from './all-events';
export * from './contract';
export { drawFirst, hearOnceDrawn, onceDrawn } from './drawing';
export {
	blurFocusedInput,
	followKeyboard,
	forgetGone,
	gain,
	getReceiver,
	leave,
	receiverOf,
} from './keyboard';
export { MarquetView } from './marquet-view';
