import type { Layout } from '@veltrane/block-editor/browser';
import { type Block, parse } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';

interface PostContentAttributes {
	layout?: Layout;
	align?: string;
}

const isPostContent = ({ name, attributes }: Block) =>
	(attributes.originalName ?? name) === 'core/post-content';

/**
 * Returns the attributes of a block. If the block's type isn't registered, its attributes are only in its
 * original text. If they can't be read from there, the block has none.
 */
function attributesOf({ name, attributes }: Block): PostContentAttributes {
	if (name !== 'core/missing') return attributes;
	const json = /^<!-- \S+ (\{.*?\}) \/?-->/.exec(attributes.originalContent)?.[1];
	try {
		return JSON.parse(json ?? '{}');
	} catch {
		return {};
	}
}

function findPostContent(blocks: readonly Block[]): Block | undefined {
	for (const block of blocks) {
		const found = isPostContent(block) ? block : findPostContent(block.innerBlocks);
		if (found) return found;
	}
	return undefined;
}

/**
 * Returns the attributes of the template's block for the post's content, and whether that block is at the top
 * level.
 */
export function readPostContent(
	{ content, blocks }: EntityRecord,
	fallback?: PostContentAttributes,
) {
	if (!content && !blocks) return { attributes: fallback ?? {}, isAtRoot: false };
	const tree: readonly Block[] = blocks ?? parse(typeof content === 'string' ? content : '');
	const block = findPostContent(tree);
	return { attributes: block ? attributesOf(block) : {}, isAtRoot: tree.some(isPostContent) };
}

interface Surroundings {
	/** Whether the post is shown without its template. */
	isPostAlone: boolean;
	themeSupportsLayout: boolean;
	themeLayout?: Layout;
	/** Whether the editor's settings specify the layout of the post's content. */
	hasPostContentSetting: boolean;
	postContent: ReturnType<typeof readPostContent>;
}

/**
 * Returns the layouts of the title (`fallback`), of the post's content in the template (`ofPostContent`) and
 * of the block list, and the layout for the block list's styles (`postEditor`).
 */
export function getLayouts({
	isPostAlone,
	themeSupportsLayout,
	themeLayout,
	hasPostContentSetting,
	postContent,
}: Surroundings) {
	const own = postContent.attributes.layout ?? {};
	const fallback: Layout =
		isPostAlone && themeSupportsLayout
			? { ...themeLayout, type: 'constrained' }
			: { type: 'default' };
	const isConstrained =
		own.type === 'constrained' || own.inherit || own.contentSize || own.wideSize;
	const ofPostContent: Layout = {
		...themeLayout,
		...own,
		type: isConstrained ? 'constrained' : 'default',
	};
	const blockList = hasPostContentSetting ? ofPostContent : fallback;
	return {
		fallback,
		ofPostContent,
		blockList,
		postEditor: blockList.type !== 'default' || postContent.isAtRoot ? blockList : fallback,
	};
}
