import { BottomSheet, PanelBody, TextControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useRef, useState } from 'react';
import { Platform, StyleSheet } from 'react-native';

interface MediaURLSheetProps {
	isVisible: boolean;
	/** Receives what was typed, which may be nothing. */
	onClose: (url: string) => void;
}

/** Asks for the address of media. However the sheet is closed, that is the answer. */
export function MediaURLSheet({ isVisible, onClose }: MediaURLSheetProps): ReactNode {
	const [url, setURL] = useState('');
	// A sheet may ask more than once to be closed, and the address is given once.
	const typed = useRef('');
	const type = (text: string) => {
		typed.current = text;
		setURL(text);
	};
	const close = () => {
		// Keyboards and clipboards add blanks.
		const answer = typed.current.trim();
		type('');
		onClose(answer);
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
					onSubmit={close}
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
