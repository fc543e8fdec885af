import { addFilter } from '@veltrane/hooks';
import { withSupportControls } from './with-support-controls';

addFilter('editor.BlockEdit', 'core/editor/hooks', withSupportControls);
