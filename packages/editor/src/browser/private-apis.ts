import { ComplementaryArea, PinnedItems } from '@veltrane/interface/browser';
import { lock, unlock } from '../lock-unlock';
import { privateApis } from '../private-apis';
import { mergeBaseAndUserConfigs } from './global-styles/configs';
import { ExperimentalEditorProvider } from './provider/editor-provider';
import { useBlockEditorSettings } from './provider/use-block-editor-settings';
import * as workspace from './workspace';

const browserApis = {
	...workspace,
	ComplementaryArea,
	ExperimentalEditorProvider,
	PinnedItems,
	mergeBaseAndUserConfigs,
	useBlockEditorSettings,
};

/** What `unlock` gives for this entry's `privateApis`, beside `interfaceStore`. */
export type BrowserApis = typeof browserApis;

lock(privateApis, { ...unlock<object>(privateApis), ...browserApis });

export { privateApis };
