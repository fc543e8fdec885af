import { store as blockEditorStore } from '@veltrane/block-editor';
import { findEnd, mediumOf } from '@veltrane/block-editor/uploads';
import { onceInBlocks } from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { isURL } from '@veltrane/url';
import { useRef, useState } from 'react';
import { Image } from 'react-native';
import { followMedia } from './choose-media';
import type { ImageAttributes } from './schema';

/**
 * Returns a function that shows the picture at a typed address in the block. The address is checked first,
 * and the user is told if it leads to no picture. `isFetching` is true during the check.
 */
export function useTypedAddress(
	clientId: string,
	attributes: ImageAttributes,
): [isFetching: boolean, selectURL: (address: string) => void] {
	const registry = useRegistry();
	const [isFetching, setIsFetching] = useState(false);
	const latest = useRef<object>(undefined);

	const selectURL = (address: string) => {
		const { getBlockAttributes, getSettings } = registry.select(blockEditorStore);
		const { createErrorNotice } = registry.dispatch(noticesStore);
		if (!isURL(address)) {
			createErrorNotice(__('Invalid URL.'));
			return;
		}
		const question = (latest.current = {});
		const answer = (take: (shown: ImageAttributes) => void) =>
			onceInBlocks(() => {
				if (latest.current !== question) {
					return;
				}
				setIsFetching(false);
				// The answer is dropped if the user has chosen another picture since.
				const now = getBlockAttributes(clientId);
				const { file, onSite = file && findEnd(file)?.mediaServerId } = mediumOf(attributes);
				const shown = mediumOf(now);
				const isSame = onSite ? shown.onSite === onSite : file?.id && shown.file?.id === file.id;
				if (now && (!now.url || now.url === attributes.url || isSame)) {
					take(now as ImageAttributes);
				}
			});
		setIsFetching(true);
		Image.getSize(
			address,
			answer((shown) =>
				registry.dispatch(blockEditorStore).updateBlockAttributes(clientId, {
					...followMedia({ url: address }, shown),
					url: address,
					id: undefined,
					width: undefined,
					height: undefined,
					sizeSlug: getSettings().imageDefaultSize,
				}),
			),
			answer(() => createErrorNotice(__('Image file not found.'))),
		);
	};
	return [isFetching, selectURL];
}
