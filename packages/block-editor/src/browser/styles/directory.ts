// The styles and panels that the editor's other packages may use.
export { areGlobalStyleConfigsEqual, getGlobalStylesChanges } from '../../styles/config/changes';
export { useHasColorPanel } from '../../styles/config/color-choices';
export { useHasTypographyPanel } from '../../styles/config/typography-choices';
export { useSettingsForBlockElement } from '../../styles/config/use-block-settings';
export { getBlockCSSSelector, getBlockSelectors } from '../../styles/sheet/block-selectors';
export { getLayoutStyles } from '../../styles/sheet/layout-rules';
export { toStyles } from '../../styles/sheet/to-styles';
export {
	AdvancedPanel,
	BackgroundPanel,
	BorderPanel,
	ColorPanel,
	DimensionsPanel,
	FiltersPanel,
	ImageSettingsPanel,
	TypographyPanel,
} from '../style-panels';
export {
	GlobalStylesContext,
	useGlobalSetting,
	useGlobalStyle,
	useGlobalStyleLinks,
	useGlobalStylesOutput,
	useGlobalStylesOutputWithConfig,
	useGlobalStylesReset,
} from './global-styles';
export {
	useHasBackgroundPanel,
	useHasBorderPanel,
	useHasBorderPanelControls,
	useHasDimensionsPanel,
	useHasFiltersPanel,
	useHasImageSettingsPanel,
} from './panel-choices';
