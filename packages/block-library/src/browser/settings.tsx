import { InspectorControls } from '@veltrane/block-editor/browser';
import { PanelBody, RangeControl, ToggleControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';

/** A panel for a block in the settings sidebar. */
export const Settings = ({ className, children }: { className?: string; children?: ReactNode }) => (
	<InspectorControls>
		<PanelBody title={__('Settings')} className={className}>
			{children}
		</PanelBody>
	</InspectorControls>
);

type KeyOf<Attributes, Value> = {
	[Key in keyof Attributes]-?: Attributes[Key] extends Value ? Key : never;
}[keyof Attributes];

/** Returns functions that create controls, each of which sets one of the block's attributes. */
export function controlsOf<Attributes>({
	attributes,
	setAttributes,
}: {
	attributes: Attributes;
	setAttributes: (attributes: Partial<Attributes>) => void;
}) {
	const set = (key: keyof Attributes, value: unknown) =>
		setAttributes({ [key]: value } as Partial<Attributes>);
	return {
		toggle: (key: KeyOf<Attributes, boolean>, label: string) => (
			<ToggleControl
				label={label}
				checked={attributes[key] as boolean}
				onChange={(isOn) => set(key, isOn)}
			/>
		),
		/** Creates a control for a number. If its field is emptied, the number stays as it is. */
		range: (key: KeyOf<Attributes, number>, label: string, min: number, max: number) => (
			<RangeControl
				required
				label={label}
				min={min}
				max={max}
				value={attributes[key] as number}
				onChange={(value) => value !== undefined && set(key, Math.round(value))}
			/>
		),
	};
}
