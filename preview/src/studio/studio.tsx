import { useState, useSyncExternalStore } from 'react';
import { createRoot } from 'react-dom/client';

import { readChoices } from '../choices';
import type { Host } from '../host/host';
import { DeviceFrame } from './device-frame';
import { Log } from './log';
import { PostControls } from './post-controls';
import { Settings } from './settings';
import { UploadControls } from './upload-controls';
import './studio.css';

/** Draws a device with the editor in it, and beside it what the host can do and see. */
export function showStudio(root: HTMLElement): void {
	createRoot(root).render(<Studio />);
}

function Studio() {
	const [search, setSearch] = useState(location.search);
	const [host, setHost] = useState<Host>();
	const choices = readChoices(search);
	document.documentElement.style.colorScheme = choices.scheme ?? 'light dark';

	/** Opens the editor anew with another choice, and keeps it in the page's address. */
	function choose(name: string, value: string) {
		const query = new URLSearchParams(search);
		if (value) query.set(name, value);
		else query.delete(name);
		history.replaceState(null, '', `?${query}`);
		setHost(undefined);
		setSearch(`?${query}`);
	}

	return (
		<div className="studio">
			<DeviceFrame choices={choices} search={search} host={host} onHost={setHost} />
			<aside className="panel">
				<header>
					<h1>Tessaro</h1>
					<p>
						The host app is all yours. <a href="?page=">Pages of views</a>
					</p>
				</header>
				<Settings choices={choices} choose={choose} />
				{host && <HostControls key={search} host={host} />}
			</aside>
		</div>
	);
}

function HostControls({ host }: { host: Host }) {
	const state = useSyncExternalStore(host.subscribe, () => host.state);
	return (
		<>
			<PostControls host={host} state={state} />
			<UploadControls host={host} uploads={state.uploads} />
			<Log entries={state.log} />
		</>
	);
}
