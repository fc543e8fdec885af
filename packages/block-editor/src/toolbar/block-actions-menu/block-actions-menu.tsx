/*
 * Renders the button that opens a block's actions, the picker that lists them and a second picker
 * for transformations. Opening the menu takes a fresh list of actions from the registry, keeps it
 * as state and presents the first picker. The chosen value is then looked up in that list and its
 * handler is run.
 */
import { getBlockType } from '@veltrane/blocks';
import { Picker, type PickerHandle, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { moreHorizontalMobile } from '@veltrane/icons';
import { type ReactNode, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { BlockTransformationsMenu } from '../block-transformations';
import { store } from '../../store';
import {
	type BlockAction,
	type BlockActionsOptions,
	hasBlockActions,
	listBlockActions,
} from './block-actions';

interface BlockActionsMenuProps extends Omit<BlockActionsOptions, 'onTransform'> {
	clientId: string;
}

/** A toolbar button with a menu of all actions for a whole block. */
export function BlockActionsMenu({ clientId, ...options }: BlockActionsMenuProps): ReactNode {
	const registry = useRegistry();
	const picker = useRef<PickerHandle>(null);
	// The second picker is opened through this handle by an action of the first, which is why
	// onTransform isn't a prop of this component.
	const transformPicker = useRef<PickerHandle>(null);
	// Unlike the list, these two follow the store while the menu is closed, so the button is
	// disabled as soon as the block has no actions left. The title falls back to an empty string
	// if the block or its type isn't found.
	const { isEmpty, blockTitle } = useSelect(
		(select) => ({
			isEmpty: !hasBlockActions(select, clientId),
			blockTitle: getBlockType(select(store).getBlockName(clientId) ?? '')?.title ?? '',
		}),
		[clientId],
	);
	// Empty until the menu is first opened, then the list of the latest opening.
	const [actions, setActions] = useState<readonly BlockAction[]>([]);
	// The actions depend on the block's content, so they are listed only when the menu opens.
	const open = () => {
		const onTransform = () => transformPicker.current?.presentPicker();
		setActions(listBlockActions(registry, clientId, { ...options, onTransform }));
		picker.current?.presentPicker();
	};
	return (
		<ToolbarGroup>
			<ToolbarButton
				title={__('Open Block Actions Menu')}
				icon={moreHorizontalMobile}
				isDisabled={isEmpty}
				onClick={open}
				hint={
					Platform.OS === 'ios'
						? __('Double tap to open Action Sheet with available options')
						: __('Double tap to open Bottom Sheet with available options')
				}
			/>
			<Picker
				ref={picker}
				testID="block-actions-menu"
				title={
					/* translators: %s: name of a kind of block. */
					sprintf(__('%s block options'), blockTitle)
				}
				leftAlign
				hideCancelButton={Platform.OS !== 'ios'}
				options={actions}
				onChange={(chosen) => actions.find(({ value }) => value === chosen)?.onSelect()}
			/>
			<BlockTransformationsMenu ref={transformPicker} clientId={clientId} />
		</ToolbarGroup>
	);
}
