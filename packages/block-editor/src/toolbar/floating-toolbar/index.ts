export { FloatingToolbar } from './floating-toolbar';
