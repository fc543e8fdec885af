export { tagOf } from './all-events';
export * from './contract';
export { drawFirst, onceDrawn } from './drawing';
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
