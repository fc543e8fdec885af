import { COLORS } from './colors';
import { space } from './space';

const CONTROL_HEIGHT = '36px';
const CONTROL_PADDING = '12px';
const FONT_SIZE = '13px';

const times = (length: string, factor: number) => `calc(${length} * ${factor})`;

const control = {
	controlSurfaceColor: COLORS.white,
	controlTextActiveColor: COLORS.theme.accent,
	controlPaddingX: CONTROL_PADDING,
	controlPaddingXLarge: times(CONTROL_PADDING, 1.3334),
	controlPaddingXSmall: `calc(${CONTROL_PADDING} / 1.3334)`,
	controlBackgroundColor: COLORS.white,
	controlBorderRadius: '2px',
	controlBoxShadow: 'transparent',
	controlBoxShadowFocus: `0 0 0 0.5px ${COLORS.theme.accent}`,
	controlDestructiveBorderColor: COLORS.alert.red,
	controlHeight: CONTROL_HEIGHT,
	controlHeightXSmall: times(CONTROL_HEIGHT, 0.6),
	controlHeightSmall: times(CONTROL_HEIGHT, 0.8),
	controlHeightLarge: times(CONTROL_HEIGHT, 1.2),
	controlHeightXLarge: times(CONTROL_HEIGHT, 1.4),
};

const toggleGroupControl = {
	toggleGroupControlBackgroundColor: control.controlBackgroundColor,
	toggleGroupControlBorderColor: COLORS.ui.border,
	toggleGroupControlBackdropBackgroundColor: control.controlSurfaceColor,
	toggleGroupControlBackdropBorderColor: COLORS.ui.border,
	toggleGroupControlButtonColorActive: control.controlBackgroundColor,
};

/** The sizes and surfaces of the browser edition. */
export const CONFIG = {
	...control,
	...toggleGroupControl,
	colorDivider: 'rgba(0, 0, 0, 0.1)',
	colorScrollbarThumb: 'rgba(0, 0, 0, 0.2)',
	colorScrollbarThumbHover: 'rgba(0, 0, 0, 0.5)',
	colorScrollbarTrack: 'rgba(0, 0, 0, 0.04)',
	elevationIntensity: 1,
	radiusBlockUi: '2px',
	borderWidth: '1px',
	borderWidthFocus: '1.5px',
	borderWidthTab: '4px',
	spinnerSize: 16,
	fontSize: FONT_SIZE,
	fontSizeH1: times(FONT_SIZE, 2.44),
	fontSizeH2: times(FONT_SIZE, 1.95),
	fontSizeH3: times(FONT_SIZE, 1.56),
	fontSizeH4: times(FONT_SIZE, 1.25),
	fontSizeH5: times(FONT_SIZE, 1),
	fontSizeH6: times(FONT_SIZE, 0.8),
	fontSizeInputMobile: '16px',
	fontSizeMobile: '15px',
	fontSizeSmall: times(FONT_SIZE, 0.92),
	fontSizeXSmall: times(FONT_SIZE, 0.75),
	fontLineHeightBase: '1.4',
	fontWeight: 'normal',
	fontWeightHeading: '600',
	gridBase: '4px',
	cardBorderRadius: '2px',
	cardPaddingXSmall: `${space(2)}`,
	cardPaddingSmall: `${space(4)}`,
	cardPaddingMedium: `${space(4)} ${space(6)}`,
	cardPaddingLarge: `${space(6)} ${space(8)}`,
	popoverShadow: '0 1px 2px rgba(0, 0, 0, 0.08), 0 4px 12px rgba(0, 0, 0, 0.12)',
	surfaceBackgroundColor: COLORS.white,
	surfaceBackgroundSubtleColor: '#f3f3f3',
	surfaceBackgroundTintColor: '#f5f5f5',
	surfaceBorderColor: 'rgba(0, 0, 0, 0.1)',
	surfaceBorderBoldColor: 'rgba(0, 0, 0, 0.15)',
	surfaceBorderSubtleColor: 'rgba(0, 0, 0, 0.05)',
	surfaceBackgroundTertiaryColor: COLORS.white,
	surfaceColor: COLORS.white,
	transitionDuration: '200ms',
	transitionDurationFast: '160ms',
	transitionDurationFaster: '120ms',
	transitionDurationFastest: '100ms',
	transitionTimingFunction: 'cubic-bezier(0.1, 0.5, 0.2, 1)',
	transitionTimingFunctionControl: 'cubic-bezier(0.15, 0.8, 0.3, 1.1)',
};
