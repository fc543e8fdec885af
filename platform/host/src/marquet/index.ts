export * from './contract';
export {
	addFocusChangeListener,
	blurFocusedInput,
	getNextInput,
	isInputFocused,
} from './input-state';
export { MarquetView } from './marquet-view';
