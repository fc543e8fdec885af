import { ExternalLink, TextControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { getAnchorHelp, toAnchor } from '../../inspector/support-controls/anchor-field';
import type { FeatureEditProps } from '../../inspector/support-controls/edit-filter';
import { InspectorControls } from './inspector-controls';

function Field({ anchor, onChange }: { anchor: string; onChange: (anchor: string) => void }) {
	const input = useRef<HTMLInputElement>(null);
	const caret = useRef<number | null>(null);
	// When `toAnchor` changes the typed text, such as a blank into a dash, the browser moves the caret to the
	// end of the field. The effect puts the caret back.
	useLayoutEffect(() => {
		if (caret.current !== null) input.current?.setSelectionRange(caret.current, caret.current);
		caret.current = null;
	}, [anchor]);
	function type(text: string): void {
		if (toAnchor(text) !== text) caret.current = input.current!.selectionStart;
		onChange(toAnchor(text));
	}
	return (
		<TextControl
			ref={input}
			className="html-anchor-control"
			label={__('HTML anchor')}
			value={anchor}
			onChange={type}
			autoCapitalize="none"
			autoComplete="off"
			help={
				<>
					{getAnchorHelp()}{' '}
					<ExternalLink href={__('https://help.example.org/anchors')}>
						{__('Learn more about anchors')}
					</ExternalLink>
				</>
			}
		/>
	);
}

/**
 * The field for the block's HTML anchor, which links refer to, in the advanced settings. Several blocks can't
 * have the same anchor, so the field is shown for a single block only.
 */
export const AnchorField = ({
	anchor = '',
	isSelected,
	setAttributes,
}: FeatureEditProps & { anchor?: string }): ReactNode =>
	isSelected && (
		<InspectorControls group="advanced">
			<Field anchor={anchor} onChange={(typed) => setAttributes({ anchor: typed })} />
		</InspectorControls>
	);
