import { align } from '../../styles/supports/features/align';
import { anchor } from '../../styles/supports/features/root-attributes';
import { style } from '../../styles/supports/features/style';
import { StylePanels } from '../style-panels/style-panels';
import { AlignmentButton } from './alignment-button';
import { AnchorField } from './anchor-field';
import { createBlockEditFilter } from './edit-filter';

createBlockEditFilter([
	{ ...align, edit: AlignmentButton, shareWithChildBlocks: true },
	{ ...anchor, edit: AnchorField, only: 'phone' },
	{ ...style, edit: StylePanels, only: 'phone' },
]);
