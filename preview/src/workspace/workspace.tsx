import { registerCoreBlocks } from '@veltrane/block-library';
import { registerBrowserBlocks } from '@veltrane/block-library/browser';
import { SlotFillProvider } from '@veltrane/components';
import { KitProvider } from '@veltrane/components/browser';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { dispatch, resolveSelect, select } from '@veltrane/data';
import { EditorKeyboardShortcutsRegister, EditorProvider } from '@veltrane/editor/browser';
import { registerBrowserFormats } from '@veltrane/format-library/browser';
import { store as preferencesStore } from '@veltrane/preferences';
import { reelix } from '@veltrane/reelix';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Host } from '../host/host';
import { themeStyles } from '../host/site/rest/theme';
import { Shell } from './shell';

// The views of the blocks come from the phone's edition. They ask a host for media and for the state of the
// connection.
window.host ??= new Host();
// Posts may contain videos that a phone has uploaded to the video service.
reelix.extendVideoBlock();
registerCoreBlocks();
registerBrowserBlocks();
registerBrowserFormats();
dispatch(preferencesStore).setDefaults('core', { isPublishSidebarEnabled: true });
Object.assign(globalThis, { IS_TESSARO_PLUGIN: true });

const SETTINGS = {
	supportsLayout: true,
	defaultTemplatePartAreas: [
		{ area: 'uncategorized', label: 'General', description: 'For any place.', icon: 'layout' },
		{ area: 'header', label: 'Header', description: 'Above every page.', icon: 'header' },
		{ area: 'footer', label: 'Footer', description: 'Below every page.', icon: 'footer' },
	],
	__experimentalFeatures: themeStyles.settings,
};

/**
 * Loads a post of the site. If the user's last autosave is newer than the post, also returns a link to it.
 * This happens when the page was lost before the post was saved. A page that still has its edits needs no link.
 */
async function load(type: string, id: number | string) {
	const core = resolveSelect(coreStore);
	const post = await core.getEntityRecord('postType', type, id);
	const user = await core.getCurrentUser();
	// Not all types of posts have autosaves.
	const last = await core.getAutosave(type, id, user.id).catch(() => undefined);
	const isLost = !select(coreStore).hasEditsForEntityRecord('postType', type, id);
	const isNewer = isLost && last && last.modified > post!.modified;
	return { post: post!, autosave: isNewer ? { editLink: last.preview_link } : undefined };
}

interface WorkspaceProps {
	type?: string;
	id: number | string;
	/** Settings of the editor that are added to `SETTINGS`, or replace those with the same name. */
	settings?: object;
	/** The template that is shown around the post in every rendering mode except "post-only". */
	template?: EntityRecord;
	/** More views that can use the editor's stores. */
	children?: ReactNode;
}

/** A post of the connected site, open in a browser's editor. */
export function Workspace({ type = 'post', id, settings, template, children }: WorkspaceProps) {
	// Loaded only once, so that a post that was deleted stays on the screen until the page is left.
	const [loaded, setLoaded] = useState<Awaited<ReturnType<typeof load>>>();
	useEffect(() => void load(type, id).then(setLoaded), [type, id]);
	const autosave = loaded?.autosave;
	const allSettings = useMemo(() => ({ ...SETTINGS, autosave, ...settings }), [autosave, settings]);
	return (
		loaded && (
			<KitProvider>
				<SafeAreaProvider>
					<GestureHandlerRootView>
						<SlotFillProvider>
							<EditorProvider
								post={loaded.post}
								settings={allSettings}
								__unstableTemplate={template}
							>
								<EditorKeyboardShortcutsRegister />
								<Shell />
								{children}
							</EditorProvider>
						</SlotFillProvider>
					</GestureHandlerRootView>
				</SafeAreaProvider>
			</KitProvider>
		)
	);
}
