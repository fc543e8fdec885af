import { BottomSheet, PanelBody, TextControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useRef, useState } from 'react';
import { Platform, StyleSheet } from 'react-native';

interface MediaURLSheetProps {
	isVisible: boolean;
	/** Receives what was typed, which may be nothing. */
	onClose: (url: string) => void;
}

/**
 * Asks for the address of media. However the sheet is closed, what was typed is the answer; it is still there the
 * next time, as there may have been no media at that address.
 */
export function MediaURLSheet({ isVisible, onClose }: MediaURLSheetProps): ReactNode {
	const [url, setURL] = useState('');
	// A sheet may ask more than once to be closed, and the address is given once.
	const typed = useRef('');
	const type = (text: string) => {
		typed.current = text;
		setURL(text);
	};
	const close = () => {
		const answer = typed.current;
		typed.current = '';
		// Keyboards and clipboards add blanks.
		onClose(answer.trim());
	};
	const submit = () => {
		typed.current = url;
		close();
	};
	return (
		<BottomSheet
			accessibilityLabel={__('Insert from URL')}
			isVisible={isVisible}
			onClose={close}
			hideHeader
			contentStyle={styles.content}
		>
			<PanelBody>
				<TextControl
					label={__('Insert from URL')}
					placeholder={__('Type a URL')}
					value={url}
					onChange={type}
					onSubmit={submit}
					autoFocus
					autoCapitalize="none"
					autoComplete={Platform.OS === 'ios' ? 'url' : 'off'}
					autoCorrect={false}
					keyboardType="url"
					separatorType="none"
				/>
			</PanelBody>
		</BottomSheet>
	);
}

// The panel's own edge is enough.
const styles = StyleSheet.create({ content: { paddingHorizontal: 0 } });
