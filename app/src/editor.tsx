import {
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
} from '@veltrane/blocks';
import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import { createBody, type HtmlNode, isElement, isPhrasingContent } from '@veltrane/html';
import { isRTL } from '@veltrane/i18n';
import { useMemo, type ReactElement } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import type { EditorProps } from './host-props';

/** The names of the blocks that play a part of their own. */
export function registerCoreBlocks(): void {
	setDefaultBlockName('core/paragraph');
	setFreeformContentHandlerName('core/freeform');
	setUnregisteredTypeHandlerName('core/missing');
	setGroupingBlockName('core/group');
}

/** The element that shows a post; it gets the rest of its properties at every mount. */
export function initializeEditor(_id: string, postType: string, postId: number): ReactElement {
	return <PostAsText postType={postType} postId={postId} />;
}

/** The post's blocks as lines of plain text, to be read and not changed. */
function PostAsText({ initialHtml = '' }: Partial<EditorProps> & { postId: number }) {
	const lines = useMemo(() => toLines(createBody(initialHtml)), [initialHtml]);
	const color = usePreferredColorSchemeStyle(styles.text, styles.textDark);
	const writingDirection = isRTL() ? 'rtl' : 'ltr';
	return (
		<ScrollView contentContainerStyle={styles.post}>
			{lines.map((line, index) => (
				<Text key={index} style={[color, { writingDirection }]}>
					{line}
				</Text>
			))}
		</ScrollView>
	);
}

/** The texts of a tree, with a new line for every element that isn't part of a running text. */
function toLines(root: HtmlNode): string[] {
	const lines = [''];
	function read(node: HtmlNode): void {
		if (!isElement(node)) {
			lines[lines.length - 1] += node.nodeType === 3 ? node.textContent : '';
			return;
		}
		const isLine = !isPhrasingContent(node) || node.localName === 'br';
		if (isLine) {
			lines.push('');
		}
		node.childNodes.forEach(read);
		if (isLine) {
			lines.push('');
		}
	}
	read(root);
	return lines.map((line) => line.trim()).filter(Boolean);
}

const styles = StyleSheet.create({
	post: { padding: 16, gap: 12 },
	text: { color: '#1e1e1e', fontSize: 16, lineHeight: 24 },
	textDark: { color: '#f0f0f0' },
});
