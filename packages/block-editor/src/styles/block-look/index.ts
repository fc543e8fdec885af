import { addFilter } from '@veltrane/hooks';
import { withLook } from './with-look';

addFilter('editor.BlockListBlock', 'core/editor/hooks', withLook);
