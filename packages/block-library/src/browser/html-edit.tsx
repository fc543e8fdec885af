import { BlockControls, PlainText } from '@veltrane/block-editor';
import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { Disabled } from '@veltrane/components/browser';
import { MONOSPACE, createStyles, fontSize, spacing } from '@veltrane/components/style';
import { useInstanceId } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext, useEffect, useRef, useState } from 'react';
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
	const field = useRef<PlainText>(null);
	useEffect(() => {
		// After a look at the preview, the next Backspace is for the markup, and must not remove the block.
		if (isSelected && !isPreview) field.current!.focus();
	}, [isSelected, isPreview]);
	return (
		<div className="block-library-html__edit" aria-describedby={isPreview ? noteId : undefined}>
			<BlockControls>
				<ToolbarGroup>
					<ToolbarButton
						fixedRatio={false}
						isActive={!isPreview}
						onClick={() => setIsPreview(false)}
					>
						<Text style={styles.label}>HTML</Text>
					</ToolbarButton>
					<ToolbarButton fixedRatio={false} isActive={isPreview} onClick={() => setIsPreview(true)}>
						<Text style={styles.label}>{__('Preview')}</Text>
					</ToolbarButton>
				</ToolbarGroup>
			</BlockControls>
			{/* Behind the preview, the field keeps its caret. */}
			<div hidden={isPreview}>
				<PlainText
					ref={field}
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
			</div>
			{isPreview && (
				<>
					<HTMLPreview content={content} isSelected={isSelected} />
					<span id={noteId} hidden>
						{__(
							'HTML preview is not yet fully accessible. Please switch screen reader to virtualized mode to navigate the below iFrame.',
						)}
					</span>
				</>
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
