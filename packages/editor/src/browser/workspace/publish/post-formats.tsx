import { Button, RadioControl } from '@veltrane/components/browser';
import { useInstanceId } from '@veltrane/compose';
import { __, perLocale, sprintf } from '@veltrane/i18n';
import { PostFormatSupportCheck } from '../basics/support-checks';
import { useAttribute, useEditor, useEditorActions } from '../basics/use-editor';
import { CheckPanel } from './check-panel';

export const POST_FORMATS = perLocale(() =>
	Object.entries({
		aside: __('Aside'),
		audio: __('Audio'),
		chat: __('Chat'),
		gallery: __('Gallery'),
		image: __('Image'),
		link: __('Link'),
		quote: __('Quote'),
		standard: __('Standard'),
		status: __('Status'),
		video: __('Video'),
	})
		.map(([id, caption]) => ({ id, caption }))
		.sort((one, other) => (one.caption.toUpperCase() < other.caption.toUpperCase() ? -1 : 1)),
);

function usePostFormats() {
	const { editPost } = useEditorActions();
	const current: string = useAttribute('format') || 'standard';
	const ofTheme: readonly string[] | undefined = useEditor(
		(_editor, site) => site.getThemeSupports().formats,
	);
	const suggested = useEditor((editor) => editor.getSuggestedPostFormat());
	const formats = POST_FORMATS().filter(({ id }) => id === current || ofTheme?.includes(id));
	return {
		current,
		formats,
		suggestion: formats.find(({ id }) => id === suggested && id !== current),
		apply: (format: string) => editPost({ format }),
	};
}

export function PostFormatSuggestionPanel() {
	const { suggestion, apply } = usePostFormats();
	return (
		suggestion && (
			<CheckPanel value={__('Use a post format')}>
				<p>
					{__(
						'Your theme uses post formats to highlight different kinds of content, like images or videos. Apply a post format to see this special styling.',
					)}
				</p>
				<p>
					<Button variant="link" onClick={() => apply(suggestion.id)}>
						{
							/* translators: %1$s: the name of a post format. */ sprintf(
								__('Apply the "%1$s" format.'),
								suggestion.caption,
							)
						}
					</Button>
				</p>
			</CheckPanel>
		)
	);
}

export function PostFormatSelector() {
	const { current, formats, suggestion, apply } = usePostFormats();
	const id = useInstanceId(PostFormatSelector, 'post-format-selector');
	return (
		<PostFormatSupportCheck>
			<div id={String(id)} className="editor-post-format">
				<RadioControl
					className="editor-post-format__options"
					label={__('Post Format')}
					hideLabelFromVision
					selected={current}
					options={formats.map((format) => ({ value: format.id, label: format.caption }))}
					onChange={apply}
				/>
				{suggestion && (
					<p className="editor-post-format__suggestion">
						<Button variant="link" onClick={() => apply(suggestion.id)}>
							{
								/* translators: %s: the name of a post format. */ sprintf(
									__('Apply suggested format: %s'),
									suggestion.caption,
								)
							}
						</Button>
					</p>
				)}
			</div>
		</PostFormatSupportCheck>
	);
}
