import { BlockControls, PlainText } from '@veltrane/block-editor';
import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { Disabled } from '@veltrane/components/browser';
import { MONOSPACE, createStyles, fontSize, spacing } from '@veltrane/components/style';
import { useInstanceId, usePrevious } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react';
import { Text } from 'react-native';
import type { HtmlAttributes } from '../html';
import { ThemedPage } from './themed-page';

interface HTMLEditProps {
	attributes: HtmlAttributes;
	setAttributes: (attributes: Partial<HtmlAttributes>) => void;
	isSelected: boolean;
}

const useStyles = createStyles((colors) => ({
	label: { paddingHorizontal: spacing.small, fontSize: fontSize.small, color: colors.text },
	markup: { fontFamily: MONOSPACE, fontSize: fontSize.small, color: colors.text },
}));

/** A block of custom HTML, shown either as a field for its markup or as a preview. */
export function HTMLEdit({
	attributes: { content },
	setAttributes,
	isSelected,
}: HTMLEditProps): ReactNode {
	const [hasChosenPreview, setIsPreview] = useState(false);
	// If the block can't be edited, the preview is shown.
	const isPreview = useContext(Disabled.Context) || hasChosenPreview;
	const styles = useStyles();
	const noteId = useInstanceId(HTMLEdit, 'html-edit-desc');

	const place = useRef<HTMLDivElement>(null);
	const findField = () => place.current!.querySelector('textarea');
	/** Where the caret was when the preview was chosen. */
	const caret = useRef(0);
	function showPreview(): void {
		caret.current = findField()?.selectionStart ?? caret.current;
		setIsPreview(true);
	}
	const hadPreview = usePrevious(hasChosenPreview);
	useLayoutEffect(() => {
		// During the preview, the block as a whole has the keyboard. The next Backspace is for the markup, and must not
		// remove the block. Whoever has pressed the button by a key stays there.
		const isBack = hadPreview && !hasChosenPreview;
		if (!isBack || !document.activeElement!.contains(place.current)) return;
		findField()?.focus();
		findField()?.setSelectionRange(caret.current, caret.current);
	}, [hadPreview, hasChosenPreview]);

	return (
		<div
			ref={place}
			className="block-library-html__edit"
			aria-describedby={isPreview ? noteId : undefined}
		>
			<BlockControls>
				<ToolbarGroup>
					<ToolbarButton
						fixedRatio={false}
						isActive={!isPreview}
						onClick={() => setIsPreview(false)}
					>
						<Text style={styles.label}>HTML</Text>
					</ToolbarButton>
					<ToolbarButton fixedRatio={false} isActive={isPreview} onClick={showPreview}>
						<Text style={styles.label}>{__('Preview')}</Text>
					</ToolbarButton>
				</ToolbarGroup>
			</BlockControls>
			{isPreview ? (
				<>
					<HTMLPreview content={content} isSelected={isSelected} />
					<span id={noteId} hidden>
						{__(
							'HTML preview is not yet fully accessible. Please switch screen reader to virtualized mode to navigate the below iFrame.',
						)}
					</span>
				</>
			) : (
				<PlainText
					multiline
					style={styles.markup}
					autoCapitalize="none"
					autoCorrect={false}
					spellCheck={false}
					value={content}
					onChange={(value) => setAttributes({ content: value })}
					placeholder={__('Write HTML…')}
					aria-label={__('HTML')}
				/>
			)}
		</div>
	);
}

/** A preview of the markup. */
const HTMLPreview = ({ content, isSelected }: { content?: string; isSelected: boolean }) => (
	<div style={{ position: 'relative' }}>
		<ThemedPage html={content} title={__('Custom HTML Preview')} />
		{!isSelected && (
			// The first click must select the block, and not reach the previewed page.
			<div
				className="block-library-html__preview-overlay"
				style={{ position: 'absolute', inset: 0 }}
			/>
		)}
	</div>
);
