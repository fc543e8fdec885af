import type { Block } from '@veltrane/blocks';
import { _n } from '@veltrane/i18n';
import { PATTERN_OVERRIDES_BINDING_SOURCE } from '@veltrane/patterns';
import {
	PATTERN_POST_TYPE,
	TEMPLATE_PART_POST_TYPE,
	TEMPLATE_POST_TYPE,
} from '../../../store/constants';

type Removed = Pick<Block, 'name' | 'attributes'>;

interface DeletionRule {
	postTypes: readonly string[];
	callback: (removed: readonly Removed[]) => string | undefined;
}

const showsContent = ({ name }: Removed) =>
	['core/post-content', 'core/post-template', 'core/query'].includes(name);

const allowsOverrides = ({ attributes }: Removed) =>
	Object.values<{ source?: string } | null>(attributes.metadata?.bindings ?? {}).some(
		(binding) => binding?.source === PATTERN_OVERRIDES_BINDING_SOURCE,
	);

const RULES: readonly DeletionRule[] = [
	{
		postTypes: [TEMPLATE_POST_TYPE, TEMPLATE_PART_POST_TYPE],
		callback: (removed) =>
			removed.some(showsContent)
				? _n(
						'Deleting this block will stop your post or page content from displaying on this template. It is not recommended.',
						'Some of the deleted blocks will stop your post or page content from displaying on this template. It is not recommended.',
						removed.length,
					)
				: undefined,
	},
	{
		postTypes: [PATTERN_POST_TYPE],
		callback: (removed) =>
			removed.some(allowsOverrides)
				? _n(
						'The deleted block allows instance overrides. Removing it may result in content not displaying where this pattern is used. Are you sure you want to proceed?',
						'Some of the deleted blocks allow instance overrides. Removing them may result in content not displaying where this pattern is used. Are you sure you want to proceed?',
						removed.length,
					)
				: undefined,
	},
];

/**
 * Returns the rules for deletions in a post of this type. A rule returns a warning if other posts rely on one
 * of the deleted blocks.
 */
export const getDeletionRules = (postType: string): DeletionRule[] =>
	RULES.filter(({ postTypes }) => postTypes.includes(postType));
