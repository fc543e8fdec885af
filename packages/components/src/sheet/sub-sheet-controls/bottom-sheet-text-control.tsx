import { type ReactNode, useContext } from 'react';
import { TextInput } from 'react-native';

import { useCellStyles } from '../../controls/cell';
import { FooterMessageControl } from '../../controls/form-controls/footer-message-control';
import type { IconSource } from '../../basics/icon';
import { BottomSheetContext } from '../bottom-sheet/context';
import { PanelBody } from '../panel';
import { createStyles, fontSize, spacing } from '../../style';
import { SubSheetRow } from './sub-sheet-row';

export interface BottomSheetTextControlProps {
	/**
	 * The text that the row shows, and that the field has when it opens. While it is open, the field keeps
	 * its own text.
	 */
	initialValue?: string;
	onChange: (text: string) => void;
	placeholder?: string;
	label: string;
	icon?: IconSource;
	/** A text under the field, which may contain a link. */
	footerNote?: ReactNode;
	/** The text that the row shows while its value is empty. The default is `placeholder`. */
	cellPlaceholder?: string;
	disabled?: boolean;
}

/** A browser would put the caret before the text, and takes a place beyond the text for its end. */
const END = { start: 1e9 };

/** A row that shows a longer text, and opens a screen in the same sheet on which the text is edited. */
export function BottomSheetTextControl({
	initialValue = '',
	onChange,
	placeholder,
	label,
	icon,
	footerNote,
	cellPlaceholder = placeholder,
	disabled = false,
}: BottomSheetTextControlProps) {
	const styles = useStyles();
	const { placeholder: hint } = useCellStyles();
	const { isInPage } = useContext(BottomSheetContext);
	return (
		<SubSheetRow
			icon={icon}
			label={label}
			value={initialValue}
			valuePlaceholder={cellPlaceholder}
			disabled={disabled}
		>
			<PanelBody style={styles.frame}>
				<TextInput
					multiline
					// Without the focus, what is typed next would land in the post beside the sidebar.
					autoFocus={isInPage}
					selection={isInPage ? END : undefined}
					accessibilityLabel={label}
					defaultValue={initialValue}
					onChangeText={onChange}
					placeholder={placeholder}
					placeholderTextColor={hint.color}
					// The field grows with its text. If the text scrolled in it, an iPhone's sheet would follow the
					// finger instead, and close.
					scrollEnabled={false}
					// Lets the sheet take over a touch that turns into a scroll. It would open the keyboard.
					rejectResponderTermination={false}
					style={styles.field}
				/>
			</PanelBody>
			{footerNote && (
				<PanelBody style={styles.footer}>
					<FooterMessageControl label={footerNote} textAlign="left" />
				</PanelBody>
			)}
		</SubSheetRow>
	);
}

const useStyles = createStyles((colors) => ({
	frame: { borderTopWidth: 1, borderBottomWidth: 1, borderColor: colors.field },
	field: {
		minHeight: 80,
		paddingVertical: 14,
		paddingHorizontal: 0,
		fontSize: fontSize.body,
		textAlignVertical: 'top',
		color: colors.text,
	},
	footer: { paddingBottom: spacing.huge },
}));
