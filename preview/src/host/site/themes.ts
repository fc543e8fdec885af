const palettes = {
	light: { Paper: '#fbf6ea', Ink: '#2b2620', Sea: '#0b5c8a', Rust: '#a8431d', Sand: '#ead9b0' },
	dark: { Paper: '#14212e', Ink: '#e9eef2', Sea: '#8ccbf2', Rust: '#f2a477', Sand: '#2f4356' },
};

const fontSizes = { Small: '14px', Medium: '17px', Large: '22px', Huge: '32px' };

const presets = (key: string, values: Record<string, string>) => ({
	theme: Object.entries(values).map(([name, value]) => ({
		name,
		slug: name.toLowerCase(),
		[key]: value,
	})),
});

const preset = (slug: string) => `var(--vt--preset--color--${slug})`;

const styles = {
	color: { text: preset('ink'), background: preset('paper') },
	typography: { fontSize: fontSizes.Medium, lineHeight: '1.5' },
	elements: {
		link: { color: { text: preset('sea') } },
		// The theme must set the sizes of headings, because the editor on iOS has no sizes of its own for
		// them if there is a theme.
		h1: { typography: { fontSize: '28px' } },
		h2: { typography: { fontSize: '24px' } },
		h3: { typography: { fontSize: '21px' } },
		h4: { typography: { fontSize: '18px' } },
	},
	blocks: { 'core/button': { color: { text: preset('paper'), background: preset('sea') } } },
};

/** Returns a theme in the form in which hosts pass it to the editor, or nothing for a site without a theme. */
export function describeTheme(name: keyof typeof palettes | undefined) {
	if (!name) return {};
	const palette = palettes[name];
	const fade = (from: string, to: string) => `linear-gradient(135deg,${from} 0%,${to} 100%)`;
	const features = {
		color: {
			palette: presets('color', palette),
			gradients: presets('gradient', {
				Dawn: fade(palette.Sand, palette.Rust),
				Tide: fade(palette.Paper, palette.Sea),
			}),
		},
		typography: { fontSizes: presets('size', fontSizes) },
		custom: { 'line-height': true },
	};
	return { rawStyles: JSON.stringify(styles), rawFeatures: JSON.stringify(features) };
}
