/** CSS properties whose numbers have no unit. All other numbers are lengths in pixels. */
const PLAIN_NUMBERS = new Set(
	(
		'animationIterationCount aspectRatio borderImageOutset borderImageSlice borderImageWidth boxFlex boxFlexGroup ' +
		'boxOrdinalGroup columnCount columns fillOpacity flex flexGrow flexNegative flexOrder flexPositive flexShrink ' +
		'floodOpacity fontWeight gridArea gridColumn gridColumnEnd gridColumnSpan gridColumnStart gridRow gridRowEnd ' +
		'gridRowSpan gridRowStart lineClamp lineHeight opacity order orphans scale stopOpacity strokeDasharray ' +
		'strokeDashoffset strokeMiterlimit strokeOpacity strokeWidth tabSize widows zIndex zoom'
	).split(' '),
);

const VENDOR = /^(Webkit|Moz|O|ms)(?=[A-Z])/;

interface Declaration {
	name: string;
	unit: '' | 'px';
}

const declarations = new Map<string, Declaration>();

function declarationOf(property: string): Declaration {
	let declaration = declarations.get(property);
	if (!declaration) {
		declaration = describe(property);
		declarations.set(property, declaration);
	}
	return declaration;
}

function describe(property: string): Declaration {
	if (property.startsWith('--')) return { name: property, unit: '' };
	const standard = property.replace(VENDOR, '');
	const plain = PLAIN_NUMBERS.has(standard.charAt(0).toLowerCase() + standard.slice(1));
	const name = property
		.replace(/^ms(?=[A-Z])/, 'Ms')
		.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
	return { name, unit: plain ? '' : 'px' };
}

/** Returns the declarations of a style object, without spaces between them. Empty values are left out. */
export function styleText(style: Record<string, unknown>): string {
	let text = '';
	for (const property in style) {
		const value = style[property];
		if (value === undefined || value === null || value === '' || typeof value === 'boolean')
			continue;
		const { name, unit } = declarationOf(property);
		const written =
			typeof value === 'number' && value !== 0 ? `${value}${unit}` : String(value).trim();
		text += text ? `;${name}:${written}` : `${name}:${written}`;
	}
	return text;
}
