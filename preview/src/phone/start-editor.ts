import { createElement, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { AppRegistry, View } from 'react-native-web';

import { directionOf, type Choices } from '../choices';
import type { Host, HostOptions } from '../host/host';
import { describeTheme } from '../host/site/themes';
import { attachKeyboard } from '../native/keyboard/keyboard';
import type { Post } from '../posts/posts';
import { setUpPhone, type PhoneOptions } from './phone';
import './phone.css';

export type EditorOptions = PhoneOptions & Pick<Choices, 'capabilities' | 'theme' | 'keyboard'>;

export interface RunningEditor {
	host: Host;
	/** Unmounts the editor, as a host app does when it closes it. */
	close(): void;
}

/** Mounts the editor in the page, as a host app does on a phone. */
export async function startEditor(
	page: HTMLElement,
	{ title, html }: Post,
	options: EditorOptions,
	hostOptions?: HostOptions,
): Promise<RunningEditor> {
	const { locale, capabilities, theme, keyboard, dir = directionOf(locale) } = options;
	const host = setUpPhone(options, hostOptions);

	// Sets the direction of writing, which all views inside inherit.
	const Directed = ({ children }: { children?: ReactNode }) =>
		createElement(View, { ...{ dir }, style: { flex: 1 } }, children);
	AppRegistry.setWrapperComponentProvider(() => Directed);
	await import('@veltrane/app');
	const { element } = AppRegistry.getApplication('tessaro', {
		initialProps: {
			initialData: html,
			initialTitle: title,
			postType: 'post',
			hostAppNamespace: 'Preview',
			locale,
			capabilities,
			galleryWithImageBlocks: true,
			...describeTheme(theme),
		},
	});
	const detachKeyboard = attachKeyboard(page, keyboard);
	const root = createRoot(page);
	root.render(element);
	return {
		host,
		close() {
			root.unmount();
			detachKeyboard();
			host.uploads.stop();
			// Closes the host's open dialogs, because nothing waits for their answers any more.
			document.querySelectorAll('dialog').forEach((dialog) => dialog.close());
		},
	};
}
