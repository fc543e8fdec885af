export { tagOf } from './all-events';
export * from './contract';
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
export { drawFirst, inOrder } from './turns';
