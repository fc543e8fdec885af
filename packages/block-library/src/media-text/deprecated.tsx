import { getColorClassName } from '@veltrane/block-editor/supports';
import {
	type BlockAttributeSchemas,
	type BlockDeprecation,
	earlierVersion,
} from '@veltrane/blocks';
import { clsx } from 'clsx';
import { TEXT } from '../media/markup';
import {
	type Habits,
	type Saved,
	contentOf,
	figureOf,
	getColumns,
	getRowClass,
	pictureOf,
	saveRow,
} from './markup';
import { earlierSupports, schema } from './schema';

const { mediaAlt, mediaPosition, mediaId, mediaType, mediaWidth, mediaUrl, isStackedOnMobile } =
	schema;
const { mediaLink, linkDestination, linkTarget, href, rel, linkClass } = schema;
const { verticalAlignment, imageFill, focalPoint, mediaSizeSlug } = schema;

const base = {
	align: { ...TEXT, default: 'wide' },
	...{ mediaAlt, mediaPosition, mediaId, mediaType, mediaWidth, mediaUrl },
	isStackedOnMobile: { type: 'boolean', default: false },
} as const;
const filled = { ...base, verticalAlignment, imageFill, focalPoint };
const linked = {
	...filled,
	isStackedOnMobile,
	mediaLink,
	linkDestination,
	linkTarget,
	href,
	rel,
	linkClass,
};
const colors = { backgroundColor: TEXT, customBackgroundColor: TEXT };

type Colored = Saved & { customBackgroundColor?: string };

const alignWide = (attributes: Saved) => ({ ...attributes, align: attributes.align || 'wide' });

const sized = (habits: Habits, others?: BlockDeprecation): BlockDeprecation => ({
	...earlierVersion({
		attributes: { ...linked, mediaSizeSlug },
		supports: {
			anchor: true,
			align: ['wide', 'full'],
			html: false,
			color: { gradients: true, link: true },
		},
		save: ({ attributes }) => saveRow(attributes, { hasEmptyPicture: true, ...habits }),
		migrate: alignWide,
	}),
	...others,
});

function migrateColored({ className, customBackgroundColor, ...attributes }: Colored) {
	// These versions have no alignment attribute, so the class for the alignment is read as one of the user's
	// own. It is removed here.
	const own = className?.split(/\s+/).filter((name) => !/^align(wide|full)$/.test(name));
	return alignWide({
		...attributes,
		className: own?.join(' ') || undefined,
		...(customBackgroundColor && { style: { color: { background: customBackgroundColor } } }),
	});
}

/**
 * Returns a version with attributes for custom colours. Attributes that `schemas` doesn't contain are missing
 * in its markup.
 */
const colored = (
	schemas: BlockAttributeSchemas,
	{ hasBackgroundClass = false, hasIdClass = true },
): BlockDeprecation => ({
	attributes: { ...schemas, ...colors },
	migrate: migrateColored,
	save({ attributes }: { attributes: Colored }) {
		const { backgroundColor, customBackgroundColor } = attributes;
		const paletteClass = getColorClassName('background-color', backgroundColor);
		const hasBackground = hasBackgroundClass && (paletteClass || customBackgroundColor);
		const idClass = hasIdClass && attributes.mediaId ? `vt-image-${attributes.mediaId}` : undefined;
		return (
			<div
				className={getRowClass(attributes, clsx(hasBackground && 'has-background', paletteClass))}
				style={{
					backgroundColor: paletteClass ? undefined : customBackgroundColor,
					gridTemplateColumns: getColumns(attributes),
				}}
			>
				{figureOf(attributes, pictureOf(attributes, idClass), true)}
				{contentOf()}
			</div>
		);
	},
});

/** The earlier versions of the block, the latest first. */
export const deprecated: readonly BlockDeprecation[] = [
	sized(
		{},
		{
			supports: earlierSupports,
			// In this version, the block was wide if its comment contained no alignment.
			isEligible: ({ align }, _, { block }) =>
				align === undefined && Boolean(block.attributes.className?.includes('alignwide')),
		},
	),
	sized({ isExact: true }),
	sized({ isExact: true, isMediaFirst: true }),
	colored(linked, { hasBackgroundClass: true }),
	colored(filled, {}),
	colored(base, { hasIdClass: false }),
];
