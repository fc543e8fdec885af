// The theme's look as a page has it. A phone styles its views one by one, and loads none of this.
import './register';

export { getGlobalStylesChanges } from '../../styles/config/changes';
/** @public */
export { areGlobalStyleConfigsEqual } from '../../styles/config/changes';
export type { GlobalStylesConfig, SettingsTree, StyleTree } from '../../styles/config/types';
export { getGapCSSValue as __experimentalGetGapCSSValue } from '../../styles/layout/gap';
export type { EditorStyle } from '../../styles/sheet/output';
export { EditorStyles as __unstableEditorStyles } from './editor-styles';
export { GlobalStylesContext, useGlobalStylesOutput } from './global-styles';
export { LayoutStyle, useLayoutClasses, useLayoutStyles } from './layout-styles';
export { type BrowserApis, privateApis } from './private-apis';
export { transformStyles } from './transform-styles';
/** @public */
export { useCustomSides as __experimentalUseCustomSides } from './spacing-sides';
