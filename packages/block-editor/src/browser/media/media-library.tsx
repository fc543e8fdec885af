import {
	Button,
	Modal,
	Notice,
	Spinner,
	__experimentalHStack as HStack,
	__experimentalText as Text,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { disarmCaption } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import type { MediaId } from '@veltrane/host';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { useEffect, useState } from 'react';
import { store } from '../../store';
import type { LibraryMedia } from './upload';
import './media.css';

type Listed = Omit<LibraryMedia, 'title'> & { title?: { raw?: string } };

interface Category {
	mediaType: string;
	isExternalResource?: boolean;
	fetch(query: object): Promise<readonly Listed[]>;
}

const NEWEST = { per_page: 100 };

/**
 * Returns the newest items of these types in the site's media library; undefined until the site has answered.
 */
function useLibrary(allowedTypes: readonly string[]): LibraryMedia[] | 'failed' | undefined {
	const registry = useRegistry();
	const [items, setItems] = useState<LibraryMedia[] | 'failed'>();
	const [types] = useState(allowedTypes);
	useEffect(() => {
		const categories = registry.select(store).getSettings().inserterMediaCategories ?? [];
		const lists = (categories as readonly Category[])
			.filter(
				({ mediaType, isExternalResource }) => !isExternalResource && types.includes(mediaType),
			)
			.map((category) => category.fetch(NEWEST));
		Promise.all(lists).then(
			(found) =>
				setItems(found.flat().map((item) => disarmCaption({ ...item, title: item.title?.raw }))),
			() => setItems('failed'),
		);
	}, [registry, types]);
	return items;
}

interface MediaLibraryProps {
	allowedTypes: readonly string[];
	multiple?: boolean;
	/** The ids of the items that the block already contains. */
	usedIds: readonly MediaId[];
	onSelect: (media: LibraryMedia[]) => void;
	onClose: () => void;
}

/**
 * A dialog in which the user picks an item from the site's media library. With `multiple`, several items can
 * be picked, and `onSelect` gets them in the order of picking.
 */
export function MediaLibrary({
	allowedTypes,
	multiple,
	usedIds,
	onSelect,
	onClose,
}: MediaLibraryProps) {
	const items = useLibrary(allowedTypes);
	const [chosen, setChosen] = useState<LibraryMedia[]>([]);
	const toggle = (item: LibraryMedia) =>
		setChosen(chosen.includes(item) ? chosen.filter((each) => each !== item) : [...chosen, item]);
	return (
		<Modal title={__('Media Library')} size="large" onRequestClose={onClose}>
			<VStack spacing={4}>
				{!items && <Spinner />}
				{items === 'failed' && (
					<Notice status="error">{__('The media library could not be loaded.')}</Notice>
				)}
				{items?.length === 0 && <Text variant="muted">{__('No results found.')}</Text>}
				{Array.isArray(items) && (
					<div className="block-editor-media-library">
						{items.map((item) => {
							const isUsed = usedIds.includes(item.id);
							return (
								<Button
									key={item.id}
									isPressed={isUsed || chosen.includes(item)}
									aria-disabled={multiple && isUsed}
									onClick={() => (multiple ? toggle(item) : onSelect([item]))}
								>
									{item.media_type === 'image' ? (
										<img src={item.previewUrl ?? item.url} alt="" loading="lazy" />
									) : (
										<video src={item.url} preload="metadata" muted aria-hidden />
									)}
									<span>{decodeEntities(item.title ?? '') || __('(no title)')}</span>
								</Button>
							);
						})}
					</div>
				)}
				{multiple && (
					<HStack justify="flex-end">
						<Button
							variant="primary"
							aria-disabled={chosen.length === 0}
							onClick={() => onSelect(chosen)}
						>
							{__('Select')}
						</Button>
					</HStack>
				)}
			</VStack>
		</Modal>
	);
}
