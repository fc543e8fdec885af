import { BlockContextProvider, BlockEditorProvider } from '@veltrane/block-editor';
import type { BlockEditorSettings } from '@veltrane/block-editor/store';
import type { Block } from '@veltrane/blocks';
import type { EntityRecord } from '@veltrane/core-data';
import { EntityProvider, useEntityBlockEditor } from '@veltrane/core-data/react';
import { useSelect, useToldBeforePress } from '@veltrane/data/react';
import { type ReactNode, useMemo } from 'react';
import { store as editorStore } from '../store';
import { GLOBAL_POST_TYPES, TEMPLATE_POST_TYPE } from '../store/constants';

export interface EditingAreaProps {
	post: EntityRecord;
	/** Shown in place of the post, which then stands in one of its blocks. */
	template?: EntityRecord;
	/** Shown in place of the record's own. */
	blocks?: Block[];
	/** A text field stands in the blocks' place: they stay as they are until its text is made into blocks. */
	isHeld?: boolean;
	/** Changes of the top-level blocks reach no record. */
	isLocked?: boolean;
	settings: Partial<BlockEditorSettings>;
	BlockEditorProviderComponent?: typeof BlockEditorProvider;
	children?: ReactNode;
}

const ignore = () => {};

/** The block editor over the blocks of a post or of its template; the blocks learn which post it is. */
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
	useToldBeforePress();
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
