export * from './contract';
export {
	addFocusChangeListener,
	awaitNextInput,
	blurFocusedInput,
	getNextInput,
	isInputFocused,
} from './input-state';
export { MarquetView } from './marquet-view';
