import { BlockControls, PlainText } from '@veltrane/block-editor';
import { type EditorStyle, transformStyles } from '@veltrane/block-editor/browser';
import { store } from '@veltrane/block-editor/store';
import { SandBox, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { Disabled } from '@veltrane/components/browser';
import { MONOSPACE, createStyles, fontSize, spacing } from '@veltrane/components/style';
import { useInstanceId } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext, useMemo, useState } from 'react';
import { Text } from 'react-native';
import type { HtmlAttributes } from '../html';

interface HTMLEditProps {
	attributes: HtmlAttributes;
	setAttributes: (attributes: Partial<HtmlAttributes>) => void;
	isSelected: boolean;
}

const useStyles = createStyles((colors) => ({
	label: { paddingHorizontal: spacing.small, fontSize: fontSize.small, color: colors.text },
	markup: { fontFamily: MONOSPACE, fontSize: fontSize.small, color: colors.text },
}));

/** Markup of any kind, to be written or to be looked at. */
export function HTMLEdit({
	attributes: { content },
	setAttributes,
	isSelected,
}: HTMLEditProps): ReactNode {
	const [hasChosenPreview, setIsPreview] = useState(false);
	// Where nothing can be typed, there is only something to look at.
	const isPreview = useContext(Disabled.Context) || hasChosenPreview;
	const styles = useStyles();
	const noteId = useInstanceId(HTMLEdit, 'html-edit-desc');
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

const RESET = `html,body,:root{margin:0!important;padding:0!important;overflow:visible!important;min-height:auto!important}`;

/** The markup as the theme shows it, in a page of its own. */
function HTMLPreview({
	content,
	isSelected,
}: {
	content?: string;
	isSelected: boolean;
}): ReactNode {
	const settingStyles = useSelect(
		(select) => select(store).getSettings().styles as readonly EditorStyle[] | undefined,
		[],
	);
	const styles = useMemo(
		() => [
			RESET,
			...transformStyles((settingStyles ?? []).filter(({ css }) => css)).flatMap(
				(css) => css ?? [],
			),
		],
		[settingStyles],
	);
	return (
		<div style={{ position: 'relative' }}>
			<SandBox html={content} styles={styles} title={__('Custom HTML Preview')} tabIndex={-1} />
			{!isSelected && (
				// A tap selects the block before it reaches the page.
				<div
					className="block-library-html__preview-overlay"
					style={{ position: 'absolute', inset: 0 }}
				/>
			)}
		</div>
	);
}
