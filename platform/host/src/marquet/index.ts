export * from './contract';
export { addFocusChangeListener, blurFocusedInput, isInputFocused } from './input-state';
export { MarquetView } from './marquet-view';
