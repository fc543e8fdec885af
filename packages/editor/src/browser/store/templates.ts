import { type Block, isTemplatePart } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import { EMPTY_ARRAY, createSelector } from '@veltrane/data';
import { TEMPLATE_ORIGINS } from '../../store/constants';

/** Whether the user has changed a template that can be reset to the version in its theme. */
export const isTemplateRevertable = (template?: EntityRecord | false | null): boolean =>
	Boolean(template && template.source === TEMPLATE_ORIGINS.custom && template.has_theme_file);

export interface TemplatePartMatch {
	templatePart: EntityRecord;
	block: Omit<Block, 'innerBlocks'>;
}

type Parts = readonly EntityRecord[] | null;

function findParts(blocks: readonly Block[], parts: Parts = null): TemplatePartMatch[] {
	return blocks.flatMap(({ innerBlocks, ...block }) => {
		const { theme, slug } = block.attributes;
		const templatePart =
			isTemplatePart(block) && parts?.find(({ id }) => id === `${theme}//${slug}`);
		return [...(templatePart ? [{ templatePart, block }] : []), ...findParts(innerBlocks, parts)];
	});
}

const findPartsOnce = createSelector(
	(_state: null, blocks: readonly Block[], parts?: Parts) => findParts(blocks, parts),
	() => EMPTY_ARRAY,
);

/**
 * Returns the blocks, at any depth, that show one of these template parts. The same input gives the same
 * list.
 */
export const getFilteredTemplatePartBlocks = (
	blocks: readonly Block[] = EMPTY_ARRAY,
	templateParts?: Parts,
): readonly TemplatePartMatch[] => findPartsOnce(null, blocks, templateParts);
