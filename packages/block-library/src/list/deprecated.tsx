import {
	earlierVersion,
	type BlockDeprecation,
	type BlockSave,
	type BlockSupports,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { migrateFontFamilyToAttribute } from '../text/migrate-font-family';
import { color, spacing, typography } from '../text/supports';
import { migrateToListV2, migrateTypeToInlineStyle } from './migrate';
import type { ListAttributes, metadata } from './index';

const shared: BlockSupports = {
	anchor: true,
	className: false,
	__unstablePasteTextInline: true,
	__experimentalSelector: 'ol,ul',
	__experimentalSlashInserter: true,
};

/** The typography supports that lists had before the decoration of their texts could be chosen. */
const { __experimentalTextDecoration: _decoration, ...earlierTypography } = typography;

const withItemBlocks: BlockSupports = {
	...shared,
	color,
	typography,
	spacing,
};

const saveMarkup: BlockSave<ListAttributes> = ({
	attributes: { ordered, values, type, reversed, start },
}) => {
	const Tag = ordered ? 'ol' : 'ul';
	return (
		<Tag {...getBlockProps({ type, reversed, start })}>
			<RawHTML>{values || '<li></li>'}</RawHTML>
		</Tag>
	);
};

/** Returns the earlier versions of the list, the latest first. */
export const getDeprecated = (
	attributes: (typeof metadata)['attributes'],
	save: BlockSave<ListAttributes>,
): readonly BlockDeprecation[] => [
	earlierVersion({
		attributes,
		supports: { ...withItemBlocks, __experimentalOnMerge: 'true' },
		save,
	}),
	earlierVersion({
		attributes,
		supports: withItemBlocks,
		isEligible: ({ type }) => Boolean(type),
		migrate: migrateTypeToInlineStyle,
		save({ attributes: { ordered, type, reversed, start } }) {
			const Tag = ordered ? 'ol' : 'ul';
			return <Tag {...getInnerBlocksProps(getBlockProps({ type, reversed, start }))} />;
		},
	}),
	earlierVersion({
		attributes,
		supports: { ...shared, color, typography: earlierTypography },
		migrate: migrateToListV2,
		save: saveMarkup,
	}),
	earlierVersion({
		attributes,
		supports: {
			...shared,
			color: { gradients: true, link: true },
			typography: { fontSize: true, __experimentalFontFamily: true },
		},
		isEligible: ({ style }) => Boolean(style?.typography?.fontFamily),
		migrate: (values) => migrateToListV2(migrateFontFamilyToAttribute(values)),
		save: saveMarkup,
	}),
];
