/*
 * Renders a length field for letter spacing, at most 60px wide unless the caller gives another
 * width or "auto" for no limit. Its label, style and units override those of the caller.
 */
import {
	__experimentalUnitControl as UnitControl,
	type UnitControlProps,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { FONT_UNITS, useUnits } from '../use-units';

const DEFAULTS = { px: 2, em: 0.2, rem: 0.2 };

/** The control for the space between the letters of a text. */
export const LetterSpacingControl = ({
	__unstableInputWidth: width = '60px',
	...props
}: UnitControlProps & { __unstableInputWidth?: string }) => (
	<UnitControl
		{...props}
		label={__('Letter spacing')}
		style={{ maxWidth: width === 'auto' ? undefined : width }}
		units={useUnits(FONT_UNITS, DEFAULTS)}
	/>
);
