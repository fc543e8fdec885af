// Registers the block supports for a browser. Some of them differ from those of a phone.
import '../../styles/block-look';
import '../../styles/supports/register';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { hasLinkColorSupport } from '../../styles/supports/features/color';
import { keepOnTransform } from '../../styles/supports/keep-on-transform';
import { withLayoutStyles } from './layout-styles';
import { WRAPPER_FEATURES } from './wrapper-features';
import { OUTERMOST, createBlockListBlockFilter } from './wrapper-filter';

createBlockListBlockFilter(WRAPPER_FEATURES);
// Removes the phone's filter for the element sheet. In a browser, `WRAPPER_FEATURES` include this sheet, as
// its class belongs on the element around the block.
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
// Removes the filter that keeps phones from offering wide headings.
removeFilter('blocks.registerBlockType', 'core/device-editor/align');
