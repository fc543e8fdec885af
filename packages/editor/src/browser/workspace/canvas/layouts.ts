import type { Layout } from '@veltrane/block-editor/browser';
import { type Block, parse } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';

export interface PostContentAttributes {
	layout?: Layout;
	align?: string;
}

const isPostContent = ({ name, attributes }: Block) =>
	(attributes.originalName ?? name) === 'core/post-content';

/** Where its type isn't registered, a block keeps its attributes in its text alone. What can't be read there is none. */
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

/** How a template lays the post out, and whether it does so at its top level. */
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
	/** A post is shown without its template. */
	isPostAlone: boolean;
	themeSupportsLayout: boolean;
	themeLayout?: Layout;
	/** Whether the editor's settings say how the post's content is laid out. */
	hasPostContentSetting: boolean;
	postContent: ReturnType<typeof readPostContent>;
}

/** The layouts of the title, of the post in its template, of the block list, and the one that is styled. */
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
