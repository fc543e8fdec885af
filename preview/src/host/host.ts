import {
	installHost,
	type ContentCounts,
	type HostHandle,
	type TessaroBridge,
} from '@veltrane/host';

import { setColorScheme } from '../native/appearance';
import { pressBack } from '../native/services';
import { createBridge } from './bridge';
import { shortMemory, type Memory } from './memory';
import { Site } from './site/site';
import { Uploads, type Upload, type UploadManner } from './uploads';

declare global {
	interface Window {
		/**
		 * The host of the editor in this window, for the controls around the device, for tests, and for the
		 * `--steps` of a screenshot.
		 */
		host?: Host;
	}
}

/** The post as the editor returns it to the host. */
export interface HandedOver {
	html: string;
	title: string;
	/** Whether the post differs from the one that the editor returned before. */
	changed: boolean;
	counts: ContentCounts;
}

export interface LogEntry {
	id: number;
	/** Whether the entry is a request of the editor or an event of the host. */
	kind: 'request' | 'event';
	name: string;
	values: readonly unknown[];
}

/** The data that the host shows. Every change replaces the whole object. */
export interface HostState {
	/** The names of the blocks in the post that the editor can't edit. Absent until the editor is ready. */
	unsupportedBlocks?: readonly string[];
	canUndo: boolean;
	canRedo: boolean;
	isConnected: boolean;
	featuredImageId?: number;
	handedOver?: HandedOver;
	uploads: readonly Upload[];
	log: readonly LogEntry[];
}

export interface HostOptions {
	platform?: 'ios' | 'android';
	isDark?: boolean;
	memory?: Memory;
	/** How long an upload takes, in milliseconds. */
	uploadTime?: number;
	uploadManner?: UploadManner;
	/** The name under which the host's memory gets the post after every edit. Without one, nothing is saved. */
	savesAs?: string;
	/** Whether the site keeps its videos on the video service. */
	hostsVideos?: boolean;
}

const LOG_LENGTH = 500;
const SAVE_DELAY = 500;

/** The simulated host app, which answers the editor's requests and sends it events. */
export class Host {
	readonly site: Site;
	readonly uploads: Uploads;
	readonly memory: Memory;

	private current: HostState = {
		canUndo: false,
		canRedo: false,
		isConnected: true,
		uploads: [],
		log: [],
	};
	private readonly listeners = new Set<() => void>();
	private readonly handle: HostHandle;
	private readonly savesAs: string | undefined;
	private saving: ReturnType<typeof setTimeout> | undefined;
	private waiting: ((post: HandedOver) => void)[] = [];
	private logged = 0;

	constructor(options: HostOptions = {}) {
		const { platform = 'android', memory = shortMemory(), uploadTime = 3000 } = options;
		this.memory = memory;
		this.savesAs = options.savesAs;
		this.site = new Site(memory, options.hostsVideos);
		this.uploads = new Uploads(this.site, memory, uploadTime, options.uploadManner, {
			report: (payload) => this.emit('mediaUpload', payload),
			changed: (uploads) => this.set({ uploads }),
		});
		const bridge = createBridge(this, options.isDark ?? false);
		this.handle = installHost(this.listened(bridge), {
			platform,
			isTextInputFocused: () => document.activeElement?.matches('input, textarea') ?? false,
		});
	}

	get state(): HostState {
		return this.current;
	}

	/** Calls the listener after every change of the state. The returned function removes the listener. */
	readonly subscribe = (listener: () => void): (() => void) => {
		this.listeners.add(listener);
		return () => this.listeners.delete(listener);
	};

	set(change: Partial<HostState>): void {
		this.current = { ...this.current, ...change };
		for (const listener of [...this.listeners]) listener();
	}

	readonly emit: HostHandle['emit'] = (name, ...payload) => {
		this.note('event', name, payload);
		this.handle.emit(name, ...payload);
	};

	/** Requests the post from the editor. */
	requestHtml(): Promise<HandedOver> {
		return new Promise((resolve) => {
			this.waiting.push(resolve);
			this.emit('requestGetHtml');
		});
	}

	/** Saves the post and then notifies the editor. */
	async save(): Promise<void> {
		await this.requestHtml();
		this.emit('postHasBeenJustSaved');
	}

	/** Presses the phone's back button. Only the editor reacts to it, not the host. */
	pressBack(): void {
		pressBack();
	}

	/** Receives the post that the editor returns. */
	receive(post: HandedOver): void {
		this.set({ handedOver: post });
		if (this.savesAs !== undefined && post.changed) {
			this.memory.write(this.savesAs, { html: post.html, title: post.title });
		}
		const waiting = this.waiting.splice(0);
		for (const resolve of waiting) resolve(post);
	}

	/** Saves the post shortly after the last edit. */
	saveSoon(): void {
		if (this.savesAs === undefined) return;
		clearTimeout(this.saving);
		this.saving = setTimeout(() => void this.requestHtml(), SAVE_DELAY);
	}

	/** Sets the phone's colour scheme. Without one, the phone uses the browser's. */
	setScheme(scheme: 'light' | 'dark' | undefined): void {
		const isPreferredColorSchemeDark = setColorScheme(scheme) === 'dark';
		this.emit('preferredColorScheme', { isPreferredColorSchemeDark });
	}

	connect(isConnected: boolean): void {
		this.set({ isConnected });
		this.emit('connectionStatusChange', { isConnected });
		for (const { mediaId, state } of this.current.uploads) {
			if (!isConnected && state === 'uploading') this.uploads.pause(mediaId);
			if (isConnected && state === 'paused') this.uploads.resume(mediaId);
		}
	}

	/** Wraps the bridge so that every request is added to the log. */
	private listened(bridge: TessaroBridge): TessaroBridge {
		return new Proxy(bridge, {
			get: (target, name: keyof TessaroBridge) => {
				const member = target[name];
				if (typeof member !== 'function') return member;
				return (...values: unknown[]) => {
					this.note('request', name, values);
					return (member as (...values: unknown[]) => unknown)(...values);
				};
			},
		});
	}

	private note(kind: LogEntry['kind'], name: string, values: readonly unknown[]): void {
		const entry = { id: ++this.logged, kind, name, values };
		this.set({ log: [...this.current.log.slice(1 - LOG_LENGTH), entry] });
	}
}
