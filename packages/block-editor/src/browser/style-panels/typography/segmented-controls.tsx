// Controls for text properties with only a few values, each of which is shown as an icon.
import { BaseControl, Button, type ButtonProps } from '@veltrane/components/browser';
import { __, isRTL } from '@veltrane/i18n';
import {
	formatCapitalize,
	formatLowercase,
	formatStrikethrough,
	formatUnderline,
	formatUppercase,
	reset,
	textHorizontal,
	textVertical,
} from '@veltrane/icons';
import { clsx } from 'clsx';

interface SegmentedTextControlProps {
	label: string;
	/**
	 * Values have to differ within a list, as they are also the keys of the buttons.
	 */
	options: readonly { label: string; value: string; icon: ButtonProps['icon'] }[];
	/**
	 * If it is undefined or matches no option, no button is pressed.
	 */
	value?: string;
	/**
	 * Called with the value of the pressed button even if that is already active. Clearing is left
	 * to the caller.
	 */
	onChange: (value: string) => void;
	className?: string;
}

const SegmentedTextControl = ({
	label,
	options,
	value,
	onChange,
	className,
}: SegmentedTextControlProps) => (
	<fieldset className={clsx('block-editor-segmented-text-control', className)}>
		<BaseControl.VisualLabel as="legend">{label}</BaseControl.VisualLabel>
		<div className="block-editor-segmented-text-control__buttons">
			{options.map((option) => (
				<Button
					key={option.value}
					size="compact"
					icon={option.icon}
					label={option.label}
					isPressed={option.value === value}
					onClick={() => onChange(option.value)}
				/>
			))}
		</div>
	</fieldset>
);

interface TextPropertyProps {
	value?: string;
	/** Called with undefined when the user presses the active value again. "none" is a value like any other. */
	onChange: (value: string | undefined) => void;
	className?: string;
}

/**
 * Makes a control from a class name and a description. The description is a function because its
 * labels and `isRTL()` depend on the locale: it runs at each render, not when the module loads,
 * which may be before the translations are set.
 */
const offering = (
	name: string,
	describe: () => Pick<SegmentedTextControlProps, 'label' | 'options'>,
) =>
	function TextPropertyControl({ value, onChange, className }: TextPropertyProps) {
		return (
			<SegmentedTextControl
				{...describe()}
				className={clsx(name, className)}
				value={value}
				onChange={(pressed) => onChange(pressed === value ? undefined : pressed)}
			/>
		);
	};

export const TextTransformControl = offering('block-editor-text-transform-control', () => ({
	label: __('Letter case'),
	options: [
		{ label: __('None'), value: 'none', icon: reset },
		{ label: __('Uppercase'), value: 'uppercase', icon: formatUppercase },
		{ label: __('Lowercase'), value: 'lowercase', icon: formatLowercase },
		{ label: __('Capitalize'), value: 'capitalize', icon: formatCapitalize },
	],
}));

/**
 * Holds one value at a time: pressing Strikethrough while "underline" is active replaces it, and a
 * stored "underline line-through" presses no button.
 */
export const TextDecorationControl = offering('block-editor-text-decoration-control', () => ({
	label: __('Decoration'),
	options: [
		{ label: __('None'), value: 'none', icon: reset },
		{ label: __('Underline'), value: 'underline', icon: formatUnderline },
		{ label: __('Strikethrough'), value: 'line-through', icon: formatStrikethrough },
	],
}));

/**
 * The direction of the interface's language picks the vertical value. With a right-to-left
 * language, a stored "vertical-rl" therefore leaves both buttons unpressed, and pressing Vertical
 * stores "vertical-lr".
 */
export const WritingModeControl = offering('block-editor-writing-mode-control', () => ({
	label: __('Orientation'),
	options: [
		{ label: __('Horizontal'), value: 'horizontal-tb', icon: textHorizontal },
		{ label: __('Vertical'), value: isRTL() ? 'vertical-lr' : 'vertical-rl', icon: textVertical },
	],
}));
