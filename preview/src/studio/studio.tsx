import { useState, useSyncExternalStore } from 'react';
import { createRoot } from 'react-dom/client';

import { readChoices, type Choices } from '../choices';
import type { Host } from '../host/host';
import { browserMemory, nameSavedPost } from '../host/memory';
import { describeTheme } from '../host/site/themes';
import { DeviceFrame } from './device-frame';
import { EventControls } from './event-controls';
import { Log } from './log';
import { PostControls } from './post-controls';
import { Settings } from './settings';
import { UploadControls } from './upload-controls';
import './studio.css';

/** Shows the device with the editor and, next to it, the controls and the log of the host. */
export function showStudio(root: HTMLElement): void {
	createRoot(root).render(<Studio />);
}

/** The settings that can be changed while the editor is open. Changing any other setting reopens the editor. */
const liveChoices: Partial<Record<string, (host: Host, choices: Choices) => void>> = {
	scheme: (host, { scheme }) => host.setScheme(scheme),
	theme: (host, { theme }) => host.emit('updateEditorSettings', describeTheme(theme)),
	capabilities: (host, { capabilities }) => host.emit('updateCapabilities', capabilities),
	// The editor adapts to these two by itself, because they change the size of its window.
	device() {},
	turned() {},
};

function Studio() {
	const [search, setSearch] = useState(location.search);
	const [opened, setOpened] = useState({ search, count: 0 });
	const [host, setHost] = useState<Host>();
	const choices = readChoices(search);
	document.documentElement.style.colorScheme = choices.scheme ?? 'light dark';

	function open(search: string) {
		setHost(undefined);
		setOpened({ search, count: opened.count + 1 });
	}

	/** Stores a setting in the page's address and applies it to the editor. */
	function choose(name: string, value: string) {
		const query = new URLSearchParams(search);
		if (value) query.set(name, value);
		else query.delete(name);
		const next = `?${query}`;
		history.replaceState(null, '', next);
		setSearch(next);
		// A post that is chosen opens as it was at first.
		if (name === 'post' && value) browserMemory.write(nameSavedPost(value), null);
		const send = liveChoices[name];
		if (host && send) send(host, readChoices(next));
		else open(next);
	}

	return (
		<div className="studio">
			<DeviceFrame
				key={opened.count}
				choices={choices}
				search={opened.search}
				host={host}
				onHost={setHost}
			/>
			<aside className="panel">
				<header>
					<h1>Tessaro</h1>
					<p>
						The host app is all yours. <a href="?page=">Pages of views</a>
					</p>
				</header>
				<Settings choices={choices} choose={choose} openAgain={() => open(search)} />
				{host && <HostControls host={host} />}
			</aside>
		</div>
	);
}

function HostControls({ host }: { host: Host }) {
	const state = useSyncExternalStore(host.subscribe, () => host.state);
	return (
		<>
			<PostControls host={host} state={state} />
			<EventControls host={host} />
			<UploadControls host={host} uploads={state.uploads} />
			<Log entries={state.log} />
		</>
	);
}
