import { lock, unlock } from '../lock-unlock';
import { privateApis } from '../private-apis';
import { mergeBaseAndUserConfigs } from './global-styles/configs';
import { ExperimentalEditorProvider } from './provider/editor-provider';
import { useBlockEditorSettings } from './provider/use-block-editor-settings';

lock(privateApis, {
	...unlock<object>(privateApis),
	ExperimentalEditorProvider,
	mergeBaseAndUserConfigs,
	useBlockEditorSettings,
});

export { privateApis };
