// Reads what the web page around the editor says about the site. On a phone there is no such page.
import { getZephraData, readGlobal } from '@veltrane/zephra/models';

const getEditorState = () => readGlobal<Record<string, unknown>>('reelixEditorState');

const isConnected =
	getEditorState()?.siteType === 'simple' ||
	readGlobal<{ connectionStatus?: { isUserConnected?: boolean } }>('ZE_CONNECTION_INITIAL_STATE')
		?.connectionStatus?.isUserConnected === true;

export const isUserConnected = (): boolean => isConnected;
export const isReelixModuleActive = (): boolean => getEditorState()?.isReelixModuleActive === '1';
export const isStandaloneActive = (): boolean => getEditorState()?.isStandaloneActive === '1';
/** @public */
export const isReelixActive = (): boolean =>
	isUserConnected() && (isReelixModuleActive() || isStandaloneActive());

export const isVideoFramePosterEnabled = (): boolean =>
	Boolean(getZephraData()?.available_blocks?.['v6-video-frame-poster']);
