import { getBlockType } from '@veltrane/blocks';
import { Picker, type PickerHandle, type PickerOption } from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { announceChange } from './announce-change';
import { listTransformations } from './list-transformations';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import type { Dispatch } from '../store/actions/thunk';

interface BlockTransformationsMenuProps {
	clientId: string;
	ref: Ref<PickerHandle>;
}

/** A menu of the block types that a block can be transformed to. The parent view opens it through `ref`. */
export function BlockTransformationsMenu({
	clientId,
	ref,
}: BlockTransformationsMenuProps): ReactNode {
	const registry = useRegistry();
	const picker = useRef<PickerHandle>(null);
	const [options, setOptions] = useState<readonly PickerOption[]>([]);
	// The options are computed only when the menu opens, as the block changes with every key stroke.
	useImperativeHandle(ref, () => ({
		presentPicker() {
			setOptions(listTransformations(registry, clientId));
			picker.current?.presentPicker();
		},
	}));

	const { getBlockName } = registry.select(store);
	const title = getBlockType(getBlockName(clientId) ?? '')?.title ?? '';
	const transform = (name: string) => {
		const label = options.find(({ value }) => value === name)?.label;
		announceChange(
			registry,
			() => unlock<Dispatch>(registry.dispatch(store)).transformBlock(clientId, name),
			/* translators: 1: what the block was, 2: what it has become. */
			sprintf(__('%1$s transformed to %2$s'), title, label),
		);
	};
	return (
		<Picker
			ref={picker}
			testID="block-transformations-menu"
			title={
				/* translators: %s: name of a kind of block. */
				sprintf(__('Transform %s to'), title)
			}
			leftAlign
			hideCancelButton={Platform.OS !== 'ios'}
			options={options}
			onChange={transform}
		/>
	);
}
