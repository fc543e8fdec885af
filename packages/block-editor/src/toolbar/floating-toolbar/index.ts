export { FloatingToolbar, useFloatingToolbarHeight } from './floating-toolbar';
