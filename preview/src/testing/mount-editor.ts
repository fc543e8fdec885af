import { expect, onTestFinished } from 'vitest';

import { readChoices } from '../choices';
import type { Host, HostOptions } from '../host/host';
import { startEditor, type EditorOptions } from '../phone/start-editor';

export interface MountOptions extends Partial<EditorOptions> {
	html?: string;
	title?: string;
	host?: HostOptions;
}

/** An editor that is mounted in the test's page, and its host. */
export interface MountedEditor {
	page: HTMLElement;
	host: Host;
	/** Requests the post from the editor and returns its HTML. */
	savedHtml(): Promise<string>;
	/** Returns the arguments of each request with this name that the editor has sent, in order. */
	requests(name: string): unknown[][];
	/** Unmounts the editor, as a host does before it opens another post. */
	close(): void;
}

/**
 * Mounts the whole editor like a host app, and resolves when the post is open. The editor is unmounted at the
 * end of the test. Tests type, tap and paste with vitest's `userEvent`, and compose characters with
 * `compose`.
 */
export async function mountEditor(options: MountOptions = {}): Promise<MountedEditor> {
	const { html = '', title = '', host: hostOptions, ...phone } = options;
	const page = document.createElement('div');
	page.style.cssText = 'position:fixed;inset:0;display:flex';
	document.body.append(page);
	const { host, close } = await startEditor(
		page,
		{ html, title },
		{ ...readChoices('?bare'), ...phone },
		{ uploadTime: 100, ...hostOptions },
	);

	const remove = () => {
		if (page.isConnected) {
			close();
			page.remove();
		}
	};
	onTestFinished(remove);
	await expect.poll(() => host.state.unsupportedBlocks).toBeDefined();
	return {
		page,
		close: remove,
		host,
		savedHtml: async () => (await host.requestHtml()).html,
		requests: (name) =>
			host.state.log
				.filter((entry) => entry.kind === 'request' && entry.name === name)
				.map(({ values }) => [...values]),
	};
}
