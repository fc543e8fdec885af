import { lazyView } from '@veltrane/compose';
import type { ComponentType } from 'react';
import { type VideoService, addZephraHooks } from './set-up';
import { views } from './views';

export type { ZephraState } from './set-up';

const edits = Object.fromEntries(
	Object.entries(views).map(([name, getView]) => [name, lazyView(getView as () => ComponentType)]),
);

/** Sets up the plug-in at every mount, as the host's properties say. Called once per runtime. */
export default function setUpZephra(video?: VideoService): void {
	addZephraHooks(edits, video);
}
