/**
 * Builds a constant theme description: the settings say which style controls blocks get and which
 * presets they offer, and the styles hold the site's defaults. The helper turns a map of names
 * into a list under `theme`, storing each value under the given key, so `Ink` in the palette
 * becomes name "Ink", slug "ink", color "#1d2327". Spacing sizes are built separately because one
 * number supplies name, slug and pixel length.
 */
const presets = <Key extends string>(key: Key, values: Record<string, string>) => ({
	theme: Object.entries(values).map(([name, value]) => ({
		name,
		slug: name.toLowerCase(),
		...({ [key]: value } as Record<Key, string>),
	})),
});

/** What the theme says about the site's look, and what it lets blocks choose. */
export const themeStyles = {
	settings: {
		layout: { contentSize: '640px', wideSize: '960px' },
		background: { backgroundImage: true, backgroundSize: true },
		border: { color: true, radius: true, style: true, width: true },
		color: {
			text: true,
			background: true,
			link: true,
			custom: true,
			customGradient: true,
			palette: presets('color', { Ink: '#1d2327', Sea: '#0b5c8a', Sand: '#f3e9d2', Foam: '#fff' }),
			gradients: presets('gradient', { Dawn: 'linear-gradient(135deg,#f3e9d2 0%,#b7dcf0 100%)' }),
		},
		dimensions: { aspectRatio: true, minHeight: true },
		shadow: { presets: presets('shadow', { Soft: '0 4px 12px #0003' }) },
		spacing: {
			padding: true,
			margin: true,
			blockGap: true,
			customSpacingSize: true,
			spacingSizes: { theme: [8, 16, 32].map((size) => ({ name: `${size}`, slug: `${size}`, size: `${size}px` })) },
		},
		typography: {
			customFontSize: true,
			lineHeight: true,
			fontSizes: presets('size', { Small: '14px', Medium: '18px', Large: '24px' }),
		},
	},
	styles: { spacing: { blockGap: '16px' }, typography: { lineHeight: '1.6' } },
};
