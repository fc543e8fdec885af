import { store } from '@veltrane/block-editor/store';
import {
	getColorClassName,
	getColorObjectByAttributeValues,
} from '@veltrane/block-editor/supports';
import {
	type AttributesOf,
	earlierVersion,
	type BlockAttributeValues,
	type BlockDeprecation,
	type BlockSupports,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { select } from '@veltrane/data';
import { createBody } from '@veltrane/html';
import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import { Citation, Paragraphs, quotedParagraphs } from '../text/quotation';

/**
 * The class of pullquotes whose main colour is their background. Without this class, the main colour is that
 * of the border.
 */
const SOLID_COLOR_CLASS = 'is-style-solid-color';

const isSolid = ({ className }: Earlier): boolean =>
	Boolean(className?.includes(SOLID_COLOR_CLASS));

const citation = {
	type: 'string',
	source: 'html',
	// Only the pullquote's own citation is selected, since the quoted text may contain another one.
	selector: 'blockquote > cite',
	default: '',
} as const;

const colored = {
	value: quotedParagraphs,
	citation,
	mainColor: { type: 'string' },
	customMainColor: { type: 'string' },
	textColor: { type: 'string' },
	customTextColor: { type: 'string' },
} as const;

type Earlier = AttributesOf<typeof colored> & { figureStyle?: string; textAlign?: string };

/** Converts the text, whose paragraphs become lines. */
const migrateValue = ({ value, ...others }: Partial<Earlier>): BlockAttributeValues => ({
	...others,
	value: createBody(value ?? '')
		.children.map(({ innerHTML }) => innerHTML)
		.join('<br>'),
});

const borderColorFromFigureStyle = (figureStyle: string | undefined): string | undefined =>
	/border-color:([^;]+)/.exec(figureStyle ?? '')?.[1];

/** Moves the colours to the attributes that all blocks have for them now. */
function migrateColors({
	figureStyle,
	mainColor,
	customMainColor,
	customTextColor,
	...values
}: Earlier): BlockAttributeValues {
	const color = customTextColor && { text: customTextColor };
	if (isSolid(values)) {
		const background = customMainColor && { background: customMainColor };
		return migrateValue({
			textAlign: 'left',
			...values,
			...(mainColor && { backgroundColor: mainColor }),
			...((color || background) && { style: { color: { ...background, ...color } } }),
		});
	}
	const savedColor = mainColor && borderColorFromFigureStyle(figureStyle);
	const borderColor = savedColor || customMainColor;
	const style = {
		...(borderColor && { border: { color: borderColor } }),
		...(color && { color }),
	};
	return migrateValue({
		...values,
		...(mainColor && !savedColor && { borderColor: mainColor }),
		...(Object.keys(style).length > 0 && { style }),
	});
}

const Quotation = ({ values, ...props }: { values: Earlier }): ReactNode => (
	<blockquote {...props}>
		<Paragraphs>{values.value}</Paragraphs>
		<Citation>{values.citation}</Citation>
	</blockquote>
);

/** The differences between versions in how a figure saves a main colour of the theme. */
interface Form {
	borderColorFromFigureStyle?: (values: Earlier) => string | undefined;
	hasBackgroundMark: boolean;
}

function getFigureProps(values: Earlier, form: Form) {
	const { mainColor, customMainColor } = values;
	if (!isSolid(values)) {
		const borderColor = customMainColor || (mainColor && form.borderColorFromFigureStyle?.(values));
		return { style: { borderColor } };
	}
	const backgroundClass = getColorClassName('background-color', mainColor);
	const isMarked = form.hasBackgroundMark && (backgroundClass || customMainColor);
	return {
		className: clsx(isMarked && 'has-background', backgroundClass) || undefined,
		style: { backgroundColor: backgroundClass ? undefined : customMainColor },
	};
}

function getQuotationProps({ textColor, customTextColor }: Earlier) {
	const textClass = getColorClassName('color', textColor);
	return {
		className: clsx((textColor || customTextColor) && 'has-text-color', textClass) || undefined,
		style: { color: textClass ? undefined : customTextColor },
	};
}

const saveFigure =
	(form: Form) =>
	({ attributes: values }: { attributes: Earlier }): ReactNode => (
		<figure {...getFigureProps(values, form)}>
			<Quotation values={values} {...getQuotationProps(values)} />
		</figure>
	);

/** Returns the supports that pullquotes had while they had attributes of their own for colours. */
const pickEarlier = ({ align, anchor }: BlockSupports): BlockSupports => ({ align, anchor });

/**
 * Returns the earlier versions of the pullquote, the latest first. The latest one differs from the current
 * version only in its text.
 */
export const getDeprecated = (supports: BlockSupports): readonly BlockDeprecation[] => [
	earlierVersion({
		supports,
		attributes: { ...colored, textAlign: { type: 'string' } },
		migrate: migrateValue,
		save({ attributes: values }) {
			const { textAlign, mainColor, customMainColor } = values;
			// A pullquote with a main colour was saved by one of the versions below.
			return mainColor || customMainColor ? null : (
				<figure {...getBlockProps({ className: textAlign && `has-text-align-${textAlign}` })}>
					<Quotation values={values} />
				</figure>
			);
		},
	}),
	earlierVersion({
		supports: pickEarlier(supports),
		attributes: colored,
		migrate: migrateColors,
		save: ({ attributes: values }) => (
			<figure {...getBlockProps(getFigureProps(values, { hasBackgroundMark: true }))}>
				<Quotation values={values} {...getQuotationProps(values)} />
			</figure>
		),
	}),
	earlierVersion({
		supports: pickEarlier(supports),
		attributes: {
			...colored,
			figureStyle: { type: 'string', source: 'attribute', selector: 'figure', attribute: 'style' },
		},
		migrate: migrateColors,
		save: saveFigure({
			hasBackgroundMark: true,
			borderColorFromFigureStyle: ({ figureStyle }) => borderColorFromFigureStyle(figureStyle),
		}),
	}),
	earlierVersion({
		supports: pickEarlier(supports),
		attributes: colored,
		migrate: migrateColors,
		save: saveFigure({
			hasBackgroundMark: false,
			borderColorFromFigureStyle: ({ mainColor }) =>
				getColorObjectByAttributeValues(select(store).getSettings().colors ?? [], mainColor).color,
		}),
	}),
	earlierVersion({
		supports: pickEarlier(supports),
		attributes: colored,
		migrate: migrateValue,
		save: ({ attributes: values }) => <Quotation values={values} />,
	}),
	earlierVersion({
		attributes: {
			...colored,
			citation: { type: 'string', source: 'html', selector: 'footer' },
			align: { type: 'string', default: 'none' },
		},
		migrate: ({ align, ...values }) =>
			migrateValue(align === 'none' ? values : { ...values, align }),
		save: ({ attributes: { value, citation: source, align } }) => (
			<blockquote className={`align${align}`}>
				<Paragraphs>{value}</Paragraphs>
				<Citation tagName="footer">{source}</Citation>
			</blockquote>
		),
	}),
];
