// What blocks gain by their supports in a page, beside what they have on a phone.
import '../../styles/block-look';
import '../../styles/supports/register';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { hasLinkColorSupport } from '../../styles/supports/features/color';
import { keepOnTransform } from '../../styles/supports/keep-on-transform';
import { withLayoutStyles } from './layout-styles';
import { WRAPPER_FEATURES } from './wrapper-features';
import { OUTERMOST, createBlockListBlockFilter } from './wrapper-filter';

createBlockListBlockFilter(WRAPPER_FEATURES);
// A page has it with the class of the element round the block.
removeFilter('editor.BlockListBlock', 'core/device-editor/element-sheet');
addFilter(
	'editor.BlockListBlock',
	'core/editor/layout/with-layout-styles',
	withLayoutStyles,
	OUTERMOST,
);
addFilter(
	'blocks.switchToBlockType.transformedBlock',
	'core/color/addTransforms',
	keepOnTransform([{ hasSupport: hasLinkColorSupport, paths: ['style.elements.link.color.text'] }]),
);
// Headings are narrow on phones alone.
removeFilter('blocks.registerBlockType', 'core/device-editor/align');
