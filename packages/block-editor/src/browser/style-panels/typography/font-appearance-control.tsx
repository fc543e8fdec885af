import { CustomSelectControl, type FieldProps } from '@veltrane/components/browser';
import { __, _x, sprintf } from '@veltrane/i18n';

export interface FontAppearance {
	fontStyle?: string;
	fontWeight?: string;
}

interface Offered {
	hasFontStyles?: boolean;
	hasFontWeights?: boolean;
}

interface Option {
	key: string;
	name: string;
	style: FontAppearance;
}

const getStyles = (): Option[] => [
	{ key: 'normal', name: _x('Regular', 'font style'), style: { fontStyle: 'normal' } },
	{ key: 'italic', name: _x('Italic', 'font style'), style: { fontStyle: 'italic' } },
];

const getWeights = (): Option[] =>
	Object.entries({
		100: _x('Thin', 'font weight'),
		200: _x('Extra Light', 'font weight'),
		300: _x('Light', 'font weight'),
		400: _x('Regular', 'font weight'),
		500: _x('Medium', 'font weight'),
		600: _x('Semi Bold', 'font weight'),
		700: _x('Bold', 'font weight'),
		800: _x('Extra Bold', 'font weight'),
		900: _x('Black', 'font weight'),
	}).map(([key, name]) => ({ key, name, style: { fontWeight: key } }));

const combine = (style: Option, weight: Option): Option => ({
	key: `${style.key}-${weight.key}`,
	name:
		style.key === 'normal'
			? weight.name
			: /* translators: 1: a font's weight. 2: its style. */
				sprintf(__('%1$s %2$s'), weight.name, style.name),
	style: { ...style.style, ...weight.style },
});

/** Returns the options of the control, with the label and the description that suit them. */
export function getAppearanceChoice({ hasFontStyles, hasFontWeights }: Offered) {
	if (!hasFontStyles) {
		/* translators: %s: a font's weight, such as "Bold". */
		const description = __('Currently selected font weight: %s');
		return { label: __('Font weight'), description, options: getWeights() };
	}
	if (!hasFontWeights) {
		/* translators: %s: a font's style, such as "Italic". */
		const description = __('Currently selected font style: %s');
		return { label: __('Font style'), description, options: getStyles() };
	}
	/* translators: %s: a font's weight and style, such as "Bold Italic". */
	const description = __('Currently selected font appearance: %s');
	const options = getStyles().flatMap((style) => getWeights().map((each) => combine(style, each)));
	return { label: __('Appearance'), description, options };
}

interface FontAppearanceControlProps extends Offered, Pick<FieldProps, 'hideLabelFromVision'> {
	value: FontAppearance;
	onChange: (appearance: FontAppearance) => void;
}

/** The choice of a font's style and weight, which are combined in each option. */
export function FontAppearanceControl({
	value: { fontStyle, fontWeight },
	onChange,
	hasFontStyles = true,
	hasFontWeights = true,
	...props
}: FontAppearanceControlProps) {
	if (!hasFontStyles && !hasFontWeights) return null;
	const { label, description, options } = getAppearanceChoice({ hasFontStyles, hasFontWeights });
	const none: Option = { key: 'default', name: __('Default'), style: {} };
	const selected =
		options.find(({ style }) => style.fontStyle === fontStyle && style.fontWeight === fontWeight) ??
		none;
	return (
		<CustomSelectControl
			{...props}
			className="components-font-appearance-control"
			label={label}
			describedBy={sprintf(description, selected.name)}
			options={[none, ...options]}
			value={selected}
			onChange={({ selectedItem }) => onChange(selectedItem.style)}
		/>
	);
}
