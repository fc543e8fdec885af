export * from './contract';
export {
	addFocusChangeListener,
	awaitNextInput,
	blurFocusedInput,
	getNextInput,
} from './input-state';
export { MarquetView } from './marquet-view';
