import {
	type ParsedPattern,
	__experimentalBlockPatternsList as BlockPatternsList,
} from '@veltrane/block-editor/browser';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type Block, __unstableSerializeAndClean as serializeAndClean } from '@veltrane/blocks';
import { Button, Modal, __experimentalHStack as HStack } from '@veltrane/components/browser';
import { useAsyncList } from '@veltrane/compose';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useEntityBlockEditor } from '@veltrane/core-data/react';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ComponentType, useMemo, useState } from 'react';
import { TEMPLATE_POST_TYPE } from '../../../store/constants';
import type { PostId } from '../../../store/state';
import { useEditor } from '../../workspace/basics/use-editor';
import { getTemplateStartPatterns, suitsPostType } from './start-patterns';

const POST_CONTENT = 'core/post-content';

interface ChooserProps {
	postType: string;
	postId: PostId;
	onClose: () => void;
}

/** Shows a chooser while `isDue` is true, until the user closes it. It can open again for another post. */
function Offer({ Chooser, isDue }: { Chooser: ComponentType<ChooserProps>; isDue: boolean }) {
	const { postType, postId } = useEditor((editor) => ({
		postType: editor.getCurrentPostType()!,
		postId: editor.getCurrentPostId()!,
	}));
	const post = `${postType} ${postId}`;
	const [dismissedFor, setDismissedFor] = useState<string>();
	if (dismissedFor !== undefined && dismissedFor !== post) setDismissedFor(undefined);
	return (
		isDue &&
		dismissedFor !== post && (
			<Chooser postType={postType} postId={postId} onClose={() => setDismissedFor(post)} />
		)
	);
}

const Patterns = ({
	patterns,
	onChoose,
}: {
	patterns: readonly ParsedPattern[];
	onChoose: (blocks: Block[]) => void;
}) => (
	<BlockPatternsList
		blockPatterns={patterns}
		shownPatterns={useAsyncList(patterns)}
		onClickPattern={(_, blocks) => onChoose(blocks)}
	/>
);

function PageChooser({ postType, postId, onClose }: ChooserProps) {
	const registry = useRegistry();
	const patterns = useEditor((editor, _site, select) => {
		const { getBlocksByName, getPatternsByBlockTypes } = select(blockEditorStore);
		const root = editor.getRenderingMode() === 'post-only' ? '' : getBlocksByName(POST_CONTENT)[0];
		return { all: getPatternsByBlockTypes(POST_CONTENT, root) };
	}).all;
	const suited = useMemo(
		() => patterns.filter((each) => suitsPostType(each, postType)),
		[patterns, postType],
	);
	function choose(blocks: Block[]): void {
		registry.dispatch(coreStore).editEntityRecord('postType', postType, postId, {
			blocks,
			content: (edited: EntityRecord) => serializeAndClean(edited.blocks ?? []),
		});
		onClose();
	}
	return (
		suited.length > 0 && (
			<Modal size="fill" title={__('Choose a pattern')} onRequestClose={onClose}>
				<div className="editor-start-page-options__modal-content">
					<Patterns patterns={suited} onChoose={choose} />
				</div>
			</Modal>
		)
	);
}

/** Offers patterns to begin an empty post or page with. */
export function StartPagePatternChooser() {
	const isDue = useEditor(
		(editor) =>
			editor.getCurrentPostType() !== TEMPLATE_POST_TYPE &&
			// A post that was deleted permanently counts as empty too, but has no id any more.
			editor.getCurrentPost().id !== undefined &&
			!editor.isEditedPostDirty() &&
			editor.isEditedPostEmpty(),
	);
	return <Offer Chooser={PageChooser} isDue={isDue} />;
}

function TemplateChooser({ postType, postId, onClose }: ChooserProps) {
	const { fallback, ofSite, slug, theme } = useSelect(
		(select) => {
			const site = select(coreStore);
			const template = site.getEditedEntityRecord('postType', postType, postId) || {};
			const id = site.getDefaultTemplateId({
				slug: template.slug,
				is_custom: template.is_custom ?? false,
				ignore_empty: true,
			});
			return {
				fallback:
					id &&
					(site.getEntityRecord('postType', postType, id)?.content?.raw as string | undefined),
				ofSite: site.getBlockPatterns(),
				slug: (template.slug ?? '') as string,
				theme: site.getCurrentTheme()?.stylesheet as string | undefined,
			};
		},
		[postType, postId],
	);
	const patterns = useMemo(
		() => (fallback ? getTemplateStartPatterns(fallback, ofSite, slug, theme) : undefined),
		[fallback, ofSite, slug, theme],
	);
	const [, , onChange] = useEntityBlockEditor('postType', postType, { id: postId });
	function choose(blocks: Block[]): void {
		onChange(blocks, { selection: undefined });
		onClose();
	}
	return (
		patterns && (
			<Modal
				size="fill"
				className="editor-start-template-options__modal"
				title={__('Choose a pattern')}
				closeButtonLabel={__('Cancel')}
				focusOnMount="firstElement"
				onRequestClose={onClose}
			>
				<div className="editor-start-template-options__modal-content">
					<Patterns patterns={patterns} onChoose={choose} />
				</div>
				<HStack className="editor-start-template-options__modal__actions" justify="flex-end">
					<Button variant="tertiary" onClick={onClose}>
						{__('Skip')}
					</Button>
				</HStack>
			</Modal>
		)
	);
}

/** Offers patterns to begin an empty template with. */
export function StartTemplatePatternChooser() {
	const isDue = useEditor((editor, site) => {
		if (editor.getCurrentPostType() !== TEMPLATE_POST_TYPE) return false;
		const template = ['postType', TEMPLATE_POST_TYPE, editor.getCurrentPostId()!] as const;
		return (
			!site.hasEditsForEntityRecord(...template) &&
			(site.getEditedEntityRecord(...template) || {}).content === ''
		);
	});
	return <Offer Chooser={TemplateChooser} isDue={isDue} />;
}
