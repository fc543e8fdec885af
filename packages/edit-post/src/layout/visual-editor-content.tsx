import { BlockList, useEditorWrapperStyles } from '@veltrane/block-editor';
import { PostTitle, type PostTitleHandle } from '@veltrane/editor';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useMemo } from 'react';
import { Platform, StyleSheet, View } from 'react-native';

interface TitleProps {
	setTitleRef: (title: PostTitleHandle | null) => void;
}

/**
 * The space above the title. It is for a notice or, on Android, the toolbar with the button that leads out of
 * a container.
 */
const ROOM_ABOVE = Platform.OS === 'ios' ? 40 : 60;

// The padding aligns the title with the texts of the blocks below.
const styles = StyleSheet.create({ title: { paddingTop: ROOM_ABOVE, paddingHorizontal: 16 } });

/** The post as it will look, with its blocks below its title. */
export function VisualEditorContent({ setTitleRef }: TitleProps): ReactNode {
	const header = useMemo(() => <EditorTitle setTitleRef={setTitleRef} />, [setTitleRef]);
	return <BlockList header={header} />;
}

function EditorTitle({ setTitleRef }: TitleProps): ReactNode {
	const [wrapperStyles] = useEditorWrapperStyles();
	return (
		<View style={[wrapperStyles, styles.title]}>
			<PostTitle innerRef={setTitleRef} placeholder={__('Add title')} />
		</View>
	);
}
