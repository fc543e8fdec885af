export * from './contract';
export { addFocusChangeListener, blurFocusedInput, getNextInput } from './input-state';
export { hearOut, stopHearingOut } from './late-events';
export { MarquetView } from './marquet-view';
export { drawFirst, inTurn } from './turns';
