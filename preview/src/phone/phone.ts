import { AppRegistry, Appearance } from 'react-native';

import { directionOf, type Choices } from '../choices';
import { Host } from '../host/host';
import { browserMemory, shortMemory } from '../host/memory';
import { openShelf } from '../native/files';
import { setPlatform } from '../native/platform';
import { setDirection } from '../native/services';
import { posts, type Post } from './posts';
import './phone.css';

declare global {
	interface Window {
		/** The host of the phone in this window, for what stands around it and for pictures' steps. */
		host?: Host;
	}
}

/** Mounts the editor in the page as the host app does on a phone. */
export async function startPhone(root: HTMLElement, choices: Choices): Promise<void> {
	const { platform, scheme, locale, capabilities, dir = directionOf(locale) } = choices;
	setPlatform(platform);
	setDirection(dir);
	Appearance.setColorScheme(scheme ?? 'unspecified');

	const keepsPost = choices.post === undefined && choices.html === undefined;
	const memory = keepsPost ? browserMemory : shortMemory();
	if (keepsPost) await openShelf();
	const post = choices.html
		? { title: choices.title ?? '', html: choices.html }
		: (posts[choices.post ?? ''] ?? memory.read<Post>('post') ?? posts.welcome!);

	window.host = new Host({
		platform,
		isDark: Appearance.getColorScheme() === 'dark',
		memory,
		savesDrafts: keepsPost,
	});

	window.frameElement?.dispatchEvent(new Event('host'));

	await import('@veltrane/app');
	AppRegistry.runApplication('tessaro', {
		rootTag: root,
		initialProps: {
			initialData: post.html,
			initialTitle: post.title,
			postType: 'post',
			hostAppNamespace: 'Preview',
			locale,
			capabilities,
			galleryWithImageBlocks: true,
		},
	});
}
