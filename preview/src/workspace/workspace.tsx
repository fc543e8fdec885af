import { registerCoreBlocks } from '@veltrane/block-library';
import { registerBrowserBlocks } from '@veltrane/block-library/browser';
import { SlotFillProvider } from '@veltrane/components';
import { KitProvider } from '@veltrane/components/browser';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { dispatch } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { EditorKeyboardShortcutsRegister, EditorProvider } from '@veltrane/editor/browser';
import { registerBrowserFormats } from '@veltrane/format-library/browser';
import { store as preferencesStore } from '@veltrane/preferences';
import { reelix } from '@veltrane/reelix';
import { type ReactNode, useMemo, useState } from 'react';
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
	const allSettings = useMemo(() => ({ ...SETTINGS, ...settings }), [settings]);
	const post = useSelect(
		(select) => select(coreStore).getEntityRecord('postType', type, id),
		[type, id],
	);
	// A post that was deleted stays on the screen until the page is left.
	const [shown, setShown] = useState(post);
	if (post && !shown) setShown(post);
	return (
		shown && (
			<KitProvider>
				<SafeAreaProvider>
					<GestureHandlerRootView>
						<SlotFillProvider>
							<EditorProvider post={shown} settings={allSettings} __unstableTemplate={template}>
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
