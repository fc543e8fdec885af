import { BottomSheet, PanelBody, TextControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useRef, useState } from 'react';
import { Platform, StyleSheet } from 'react-native';

interface MediaURLSheetProps {
	isVisible: boolean;
	/** Called with the typed URL, which may be empty. */
	onClose: (url: string) => void;
}

/**
 * Asks the user for the URL of a medium. However the user closes the sheet, the typed text is submitted. The
 * next time, the sheet still contains this text, as the user may have to correct it.
 */
export function MediaURLSheet({ isVisible, onClose }: MediaURLSheetProps): ReactNode {
	const [url, setURL] = useState('');
	// The sheet may call `close` more than once, but only the first call submits the URL.
	const typed = useRef('');
	const type = (text: string) => {
		typed.current = text;
		setURL(text);
	};
	const close = () => {
		const answer = typed.current;
		typed.current = '';
		// Keyboards and the clipboard may add spaces.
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

// The sheet needs no padding, because the `PanelBody` in it has its own.
const styles = StyleSheet.create({ content: { paddingHorizontal: 0 } });
