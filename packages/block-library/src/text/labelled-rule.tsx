import { useLabelColor } from '@veltrane/block-editor';
import { HorizontalRule } from '@veltrane/components';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

const styles = StyleSheet.create({
	text: { textDecorationStyle: 'solid', textTransform: 'uppercase' },
});

/** A horizontal line with a text, such as the one for a page break. */
export function LabelledRule({ text }: { text: string }): ReactNode {
	return <HorizontalRule text={text} textStyle={[styles.text, { color: useLabelColor() }]} />;
}
