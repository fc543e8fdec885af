import { addFilter } from '@veltrane/hooks';
import { withElementSheet } from './with-element-sheet';
import { withLook } from './with-look';

addFilter('editor.BlockListBlock', 'core/editor/hooks', withLook);
addFilter('editor.BlockListBlock', 'core/device-editor/element-sheet', withElementSheet);
