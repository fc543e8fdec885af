import { BlockContextProvider, BlockEditorProvider } from '@veltrane/block-editor';
import type { BlockEditorSettings } from '@veltrane/block-editor/store';
import type { Block } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import { EntityProvider, useEntityBlockEditor } from '@veltrane/core-data/react';
import { useSelect, useNotifyBeforePress } from '@veltrane/data/react';
import { type ReactNode, useMemo } from 'react';
import { store as editorStore } from '../store';
import { GLOBAL_POST_TYPES, TEMPLATE_POST_TYPE } from '../store/constants';

export interface EditingAreaProps {
	post: EntityRecord;
	/** The template around the post, if it is shown too. One of its blocks contains the post's content. */
	template?: EntityRecord;
	/** The blocks that are shown instead of those of the record. */
	blocks?: Block[];
	/**
	 * Whether a text field is shown instead of the blocks. These then stay as they are until the text is
	 * converted to blocks.
	 */
	isHeld?: boolean;
	/** Whether changes of the top-level blocks are ignored, so that they reach no record. */
	isLocked?: boolean;
	settings: Partial<BlockEditorSettings>;
	BlockEditorProviderComponent?: typeof BlockEditorProvider;
	children?: ReactNode;
}

const ignore = () => {};

/**
 * The block editor for the blocks of a post or of its template. Its blocks can read from the context which
 * post they show.
 */
export function EditingArea({
	post,
	template,
	blocks,
	isHeld,
	isLocked = false,
	settings,
	BlockEditorProviderComponent = BlockEditorProvider,
	children,
}: EditingAreaProps): ReactNode {
	useNotifyBeforePress();
	const root = template ?? post;
	const selection = useSelect((select) => select(editorStore).getEditorSelection(), []);
	const [ownBlocks, onInput, onChange] = useEntityBlockEditor('postType', root.type, {
		id: root.id,
		isHeld,
	});
	const showsPost = Boolean(template) || !GLOBAL_POST_TYPES.includes(post.type);
	const templateSlug: string | undefined = root.type === TEMPLATE_POST_TYPE ? root.slug : undefined;
	const context = useMemo(
		() => ({
			...(showsPost && { postId: post.id, postType: post.type }),
			...(templateSlug !== undefined && { templateSlug }),
		}),
		[showsPost, post.id, post.type, templateSlug],
	);
	return (
		<EntityProvider kind="postType" type={post.type} id={post.id}>
			<BlockContextProvider value={context}>
				<BlockEditorProviderComponent
					value={blocks ?? ownBlocks ?? []}
					selection={selection}
					onInput={isLocked ? ignore : onInput}
					onChange={isLocked ? ignore : onChange}
					settings={settings}
					useSubRegistry={false}
				>
					{children}
				</BlockEditorProviderComponent>
			</BlockContextProvider>
		</EntityProvider>
	);
}
