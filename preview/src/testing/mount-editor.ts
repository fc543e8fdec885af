import { expect, onTestFinished } from 'vitest';

import { readChoices } from '../choices';
import type { Host, HostOptions } from '../host/host';
import { startEditor, type EditorOptions } from '../phone/start-editor';

export interface MountOptions extends Partial<EditorOptions> {
	html?: string;
	title?: string;
	host?: HostOptions;
}

/** The editor in the test's page, and the host that it talks to. */
export interface MountedEditor {
	page: HTMLElement;
	host: Host;
	/** The post as the editor hands it over. */
	savedHtml(): Promise<string>;
	/** What the editor has sent with each request of a name, first to last. */
	requests(name: string): unknown[][];
	/** Unmounts the editor, as a host does that opens another post. */
	close(): void;
}

/**
 * Mounts the whole editor as a host app does, and gives it when the post is open; it is gone when the
 * test ends. Tests type, tap and paste with vitest's `userEvent`, and compose characters with `compose`.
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
