export { HTMLTextInput } from './html-text-input';
