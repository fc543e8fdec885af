import { getColorClassName } from '@veltrane/block-editor/supports';
import { earlierVersion, type BlockDeprecation } from '@veltrane/blocks';
import { clsx } from 'clsx';

/** The earlier versions of the separator. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		supports: { anchor: true, align: ['center', 'wide', 'full'] },
		attributes: { color: { type: 'string' }, customColor: { type: 'string' } },
		save({ attributes: { color, customColor } }) {
			const background = getColorClassName('background-color', color);
			const text = getColorClassName('color', color);
			const className = clsx(
				{ 'has-text-color has-background': color || customColor },
				background,
				text,
			);
			return (
				<hr
					className={className}
					style={{
						backgroundColor: background ? undefined : customColor,
						color: text ? undefined : customColor,
					}}
				/>
			);
		},
		migrate: ({ color, customColor, ...attributes }) => ({
			...attributes,
			backgroundColor: color || undefined,
			opacity: 'css',
			style: customColor ? { color: { background: customColor } } : undefined,
		}),
	}),
];
