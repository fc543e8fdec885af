import { registerCoreBlocks } from '@veltrane/block-library';
import { registerBrowserBlocks } from '@veltrane/block-library/browser';
import { SlotFillProvider } from '@veltrane/components';
import { KitProvider } from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { dispatch } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { EditorKeyboardShortcutsRegister, EditorProvider } from '@veltrane/editor/browser';
import { registerBrowserFormats } from '@veltrane/format-library/browser';
import { store as preferencesStore } from '@veltrane/preferences';
import { type ReactNode, useState } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { themeStyles } from '../host/site/rest/theme';
import { Shell } from './shell';

registerCoreBlocks();
registerBrowserBlocks();
registerBrowserFormats();
dispatch(preferencesStore).setDefaults('core', { isPublishSidebarEnabled: true });
Object.assign(globalThis, { IS_TESSARO_PLUGIN: true });

const settings = {
	supportsLayout: true,
	__experimentalFeatures: themeStyles.settings,
};

interface WorkspaceProps {
	type?: string;
	id: number | string;
	/** Further views over the editor's stores. */
	children?: ReactNode;
}

/** A post of the connected site, open in a browser's editor. */
export function Workspace({ type = 'post', id, children }: WorkspaceProps) {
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
							<EditorProvider post={shown} settings={settings}>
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
