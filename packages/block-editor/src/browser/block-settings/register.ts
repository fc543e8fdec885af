// Registers the controls for block supports in a browser.
import { createBlockEditFilter } from '../../inspector/support-controls/edit-filter';
import { hasLayoutBlockSupport } from '../../styles/supports/features/layout';
import { anchor } from '../../styles/supports/features/root-attributes';
import { style } from '../../styles/supports/features/style';
import { LayoutPanel } from '../layout/layout-panel';
import { AnchorField } from './anchor-field';
import { LookPanels } from './look-panels';

createBlockEditFilter([
	{
		hasSupport: hasLayoutBlockSupport,
		attributeKeys: ['layout'],
		edit: LayoutPanel,
		shareWithChildBlocks: true,
		only: 'page',
	},
	{ ...style, edit: LookPanels, only: 'page' },
	{ ...anchor, edit: AnchorField, only: 'page' },
]);
