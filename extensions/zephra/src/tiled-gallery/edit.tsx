/*
 * Edits a gallery whose pictures are nested image blocks. User changes go to the nested blocks
 * first; an effect then brings the gallery's attributes into line with them through
 * `followNested`. The same effect creates nested blocks for a gallery that so far has only
 * attributes. What is drawn depends on the nested blocks, and the number of columns shown also on
 * the window's shape.
 */
import {
	BlockContextProvider,
	type BlockEditProps,
	InnerBlocks,
	MediaPlaceholder,
	store,
	useDerivedAttributes,
} from '@veltrane/block-editor';
import { useDispatch, useSelect } from '@veltrane/data/react';
import type { PickedMedia } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useEffect, useMemo } from 'react';
import { View, useWindowDimensions } from 'react-native';
import { getBlockIconComponent } from '../registration/block-icon';
import { followNested, hasSquareTiles } from './follow-nested';
import { metadata } from './index';
import { ALLOWED_MEDIA_TYPES } from './picture';
import { defaultColumnsNumber } from './save';
import type { TiledGalleryAttributes } from './schema';
import { TiledGallerySettings } from './settings';
import { toImageBlock } from './transforms';

const DEFAULT_COLUMNS = 2;
const ALLOWED_BLOCKS = ['core/image'];
const LAYOUT = { type: 'default', alignments: [] };
const MARGIN = 8;
/**
 * These constants stand outside the component so that each render passes on the same objects.
 */
const ICON = getBlockIconComponent(metadata);

export function TiledGalleryEdit(props: BlockEditProps<TiledGalleryAttributes>): ReactNode {
	const { attributes, blockWidth, clientId, isSelected, onFocus } = props;
	const { getBlock, getBlocks } = useSelect(store);
	const { replaceInnerBlocks } = useDispatch(store);
	const nested = useSelect((select) => select(store).getBlocks(clientId), [clientId]);
	const derive = useDerivedAttributes(clientId);

	// Runs again after its own changes, since `attributes` and `nested` are dependencies. It comes
	// to rest when `followNested` finds nothing left to change and returns undefined.
	useEffect(() => {
		const block = getBlock(clientId);
		if (!block) {
			return;
		}
		// Taken from the store rather than from the props, so that attributes and nested blocks
		// belong to the same state.
		const now = block.attributes as TiledGalleryAttributes;
		// Only a new gallery gets the default number of columns, since this would change the layout of a
		// stored gallery without a number.
		const isNew = !block.originalContent;
		if (now.columns === 0 || (isNew && !now.columns)) {
			derive({ columns: DEFAULT_COLUMNS });
			// The columns affect the widths that `followNested` computes, so these wait for the
			// run that the new number causes.
			return;
		}
		const next = followNested(now, block.innerBlocks);
		if (next) {
			derive(next.attributes, { innerBlocks: next.innerBlocks });
		}
	}, [attributes, clientId, derive, getBlock, nested]);

	// `||` also passes over a 0, which the effect replaces only after this render.
	const columns = attributes.columns || defaultColumnsNumber(nested) || DEFAULT_COLUMNS;
	const { width, height } = useWindowDimensions();
	// Limits only the display: a gallery of 5 columns shows 2 in an upright window and 4 in a wide
	// or square one, but its attribute stays 5.
	const numColumns = Math.min(columns, width >= height ? 4 : 2);
	const gridProperties = useMemo(() => ({ numColumns }), [numColumns]);

	const isSquareTile = hasSquareTiles(attributes.className);
	const context = useMemo(() => ({ isSquareTile }), [isSquareTile]);

	// Replacing sets the whole list, so the present blocks are read at the time of the call and
	// put before the new ones. The attributes aren't written here, because the effect derives
	// them.
	const addImages = (media: readonly PickedMedia[]) =>
		void replaceInnerBlocks(clientId, [
			...getBlocks(clientId),
			...media.map((picture) => toImageBlock(picture, { caption: picture.caption })),
		]);

	return (
		<View>
			{isSelected && <TiledGallerySettings {...props} {...{ columns }} images={nested} />}
			{nested.length > 0 && (
				<BlockContextProvider value={context}>
					<InnerBlocks
						allowedBlocks={ALLOWED_BLOCKS}
						orientation="horizontal"
						renderAppender={false}
						gridProperties={gridProperties}
						marginHorizontal={MARGIN}
						marginVertical={MARGIN}
						contentResizeMode="stretch"
						layout={LAYOUT}
						parentWidth={blockWidth + 2 * MARGIN}
					/>
				</BlockContextProvider>
			)}
			<View style={nested.length > 0 && { paddingTop: 2 * MARGIN }}>
				<MediaPlaceholder
					multiple
					icon={ICON}
					labels={{ title: __('Tiled Gallery', 'zephra'), instructions: __('ADD MEDIA', 'zephra') }}
					allowedTypes={ALLOWED_MEDIA_TYPES}
					isAppender={nested.length > 0}
					onFocus={onFocus}
					onSelect={addImages}
				/>
			</View>
		</View>
	);
}
