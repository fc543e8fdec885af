// The theme's styles for browsers, which apply them as style sheets. Phones style each native view
// separately, and load none of this.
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
