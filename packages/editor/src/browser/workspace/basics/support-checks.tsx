import type { ReactNode } from 'react';
import { useAttribute, useEditor, usePostType } from './use-editor';

interface CheckProps {
	children?: ReactNode;
}

/** The children are rendered if at least one of the keys is supported. */
type KeysProps = CheckProps & { supportKeys: string | readonly string[] };

export function PostTypeSupportCheck({ supportKeys, children }: KeysProps): ReactNode {
	const supports = usePostType()?.supports;
	return [supportKeys].flat().some((key) => supports?.[key]) && children;
}

export function ThemeSupportCheck({ supportKeys, children }: KeysProps): ReactNode {
	const supports = useEditor((_editor, site) => site.getThemeSupports());
	const type = useAttribute('type');
	const isSupported = (key: string) =>
		key === 'post-thumbnails' && Array.isArray(supports[key])
			? supports[key].includes(type)
			: supports[key];
	return [supportKeys].flat().some(isSupported) && children;
}

export const PostFeaturedImageCheck = (props: CheckProps) => (
	<ThemeSupportCheck supportKeys="post-thumbnails">
		<PostTypeSupportCheck supportKeys="thumbnail" {...props} />
	</ThemeSupportCheck>
);

export const PostExcerptCheck = (props: CheckProps) => (
	<PostTypeSupportCheck supportKeys="excerpt" {...props} />
);

export const PageAttributesCheck = (props: CheckProps) => (
	<PostTypeSupportCheck supportKeys="page-attributes" {...props} />
);

export const PostFormatSupportCheck = (props: CheckProps) =>
	!useEditor((editor) => editor.getEditorSettings().disablePostFormats) && (
		<PostTypeSupportCheck supportKeys="post-formats" {...props} />
	);
