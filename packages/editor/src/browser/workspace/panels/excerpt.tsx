import {
	Button,
	Dropdown,
	ExternalLink,
	PanelBody,
	TextareaControl,
	__experimentalText as Text,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { useEvent } from '@veltrane/compose';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { useEffect, useState } from 'react';
import { PATTERN_POST_TYPE, TEMPLATE_ORIGINS, TEMPLATE_POST_TYPES } from '../../../store/constants';
import { BESIDE_SIDEBAR, PopoverHeader } from '../basics/popover-header';
import { PostExcerptCheck } from '../basics/support-checks';
import { useAttribute, useEditor, useEditorActions } from '../basics/use-editor';
import { useStep } from '../basics/use-step';
import { mergeTexts } from './merge-texts';
import { PluginPostExcerpt } from './rows';

const PANEL = 'post-excerpt';

/** Returns the text and the labels for the post's excerpt. Templates and patterns have a description instead. */
function useExcerpt() {
	const type = useEditor((editor) => editor.getCurrentPostType()!);
	const isTemplate = TEMPLATE_POST_TYPES.includes(type);
	const isDescription = isTemplate || type === PATTERN_POST_TYPE;
	const field = isTemplate ? 'description' : 'excerpt';
	return {
		type,
		field,
		isTemplate,
		isDescription,
		title: isDescription ? __('Description') : __('Excerpt'),
		text: (useAttribute(field) ?? '') as string,
		isEnabled: useEditor((editor) => editor.isEditorPanelEnabled(PANEL)),
	};
}

export function PostExcerptForm({
	hideLabelFromVision = false,
	updateOnBlur = false,
	autoFocus = false,
}) {
	const { field, isDescription, text } = useExcerpt();
	const { edit, end } = useStep();
	const [draft, setDraft] = useState<{ from: string; value: string }>();
	const write = (value: string) => edit({ [field]: value });
	const keep = (value: string) => setDraft({ from: draft?.from ?? text, value });
	const flush = useEvent(() => {
		// Merges the draft into the current text, which someone else may have changed in the meantime.
		if (draft) write(mergeTexts(draft.from, draft.value, text));
		setDraft(undefined);
		end();
	});
	// When a popover closes, the field is unmounted without a blur event, so the draft is also written here.
	useEffect(() => flush, [flush]);
	// The draft isn't part of the post yet. So the browser must ask before the page closes, or the draft
	// would be lost.
	const askToStay = useEvent((event: Event) => {
		if (draft && draft.value !== draft.from) event.preventDefault();
	});
	useEffect(() => {
		window.addEventListener('beforeunload', askToStay);
		return () => window.removeEventListener('beforeunload', askToStay);
	}, [askToStay]);
	return (
		<div className="editor-post-excerpt">
			<TextareaControl
				className="editor-post-excerpt__textarea"
				autoFocus={autoFocus}
				label={
					isDescription ? __('Write a description (optional)') : __('Write an excerpt (optional)')
				}
				hideLabelFromVision={hideLabelFromVision}
				value={draft?.value ?? text}
				onChange={updateOnBlur ? keep : write}
				onBlur={flush}
				// A keyboard shortcut may save the post, which must include the draft.
				onKeyDown={({ ctrlKey, metaKey }) => (ctrlKey || metaKey) && flush()}
				help={
					isDescription ? (
						__('Write a description')
					) : (
						<ExternalLink href={__('https://help.example.org/excerpt')}>
							{__('Learn more about manual excerpts')}
						</ExternalLink>
					)
				}
			/>
		</div>
	);
}

function Panel() {
	const { title, isEnabled } = useExcerpt();
	const isOpened = useEditor((editor) => editor.isEditorPanelOpened(PANEL));
	const { toggleEditorPanelOpened } = useEditorActions();
	return (
		isEnabled && (
			<PanelBody title={title} opened={isOpened} onToggle={() => toggleEditorPanelOpened(PANEL)}>
				<PostExcerptForm />
				<PluginPostExcerpt.Slot />
			</PanelBody>
		)
	);
}

export const PostExcerptPanel = () => (
	<PostExcerptCheck>
		<Panel />
	</PostExcerptCheck>
);

function Summary() {
	const { type, title, text, isTemplate, isDescription, isEnabled } = useExcerpt();
	const template = useEditor((editor, site) =>
		isTemplate ? site.getEntityRecord('postType', type, editor.getCurrentPostId()!) : undefined,
	);
	if (!isEnabled && !isDescription) return null;
	const summary = text && (
		<Text className="editor-post-excerpt__summary">{decodeEntities(text)}</Text>
	);
	if (isTemplate && (template?.source !== TEMPLATE_ORIGINS.custom || template.has_theme_file))
		return summary;
	const [edit, add] = isDescription
		? [__('Edit description'), __('Add a description…')]
		: [__('Edit excerpt'), __('Add an excerpt…')];
	return (
		<VStack>
			{summary}
			<Dropdown
				className="editor-post-excerpt__dropdown"
				contentClassName="editor-post-excerpt__dropdown__content"
				popoverProps={{ ...BESIDE_SIDEBAR, 'aria-label': title }}
				renderToggle={({ isOpen, onToggle }) => (
					<Button
						variant="link"
						className="editor-post-excerpt__dropdown__trigger"
						aria-expanded={isOpen}
						onClick={onToggle}
					>
						{text ? edit : add}
					</Button>
				)}
				renderContent={({ onClose }) => (
					<VStack spacing={4}>
						<PopoverHeader title={title} onClose={onClose} />
						<PostExcerptForm hideLabelFromVision updateOnBlur autoFocus />
						<PluginPostExcerpt.Slot />
					</VStack>
				)}
			/>
		</VStack>
	);
}

/** A summary of the excerpt, and a popover in which the excerpt is edited. */
export const PrivatePostExcerptPanel = () => (
	<PostExcerptCheck>
		<Summary />
	</PostExcerptCheck>
);
