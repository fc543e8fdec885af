// A theme that enables every control in the panels for styles.
import { builtInMedia } from '../media';

const presets = (key: string, values: Record<string, unknown>) =>
	Object.entries(values).map(([name, value]) => ({ name, slug: name.toLowerCase(), [key]: value }));

const allowing = (names: string) =>
	Object.fromEntries(names.split(' ').map((name) => [name, true]));

/**
 * Creates the theme with a number of preset sizes for spacing. Without presets, the controls take lengths.
 * From eight presets on, they show a list instead of a slider.
 */
export const createTheme = (spacingSizes = 4) => ({
	settings: {
		background: allowing('backgroundImage backgroundSize'),
		border: allowing('color radius style width'),
		color: {
			...allowing('text background link heading button caption custom customGradient'),
			customDuotone: true,
			palette: {
				theme: presets('color', {
					Ink: '#1d2327',
					Sea: '#0b5c8a',
					Sand: '#f3e9d2',
					Foam: '#ffffff',
				}),
			},
			gradients: {
				theme: presets('gradient', { Dawn: 'linear-gradient(135deg,#f3e9d2 0%,#b7dcf0 100%)' }),
			},
			duotone: {
				theme: presets('colors', { Night: ['#000033', '#99ccff'], Rust: ['#331100', '#ffcc88'] }),
			},
		},
		dimensions: {
			...allowing('aspectRatio minHeight'),
			aspectRatios: { theme: presets('ratio', { Square: '1', Wide: '16/9' }) },
		},
		layout: { contentSize: '640px', wideSize: '960px' },
		lightbox: { allowEditing: true },
		shadow: {
			presets: { theme: presets('shadow', { Soft: '0 4px 12px #0005', Hard: '4px 4px #000' }) },
		},
		spacing: {
			...allowing('padding margin'),
			blockGap: { sides: ['horizontal', 'vertical'] },
			spacingSizes: {
				theme: Array.from({ length: spacingSizes }, (_, index) => ({
					name: `Step ${index + 1}`,
					slug: String(10 * (index + 1)),
					size: `${8 * (index + 1)}px`,
				})),
			},
		},
		typography: {
			...allowing('customFontSize fontStyle fontWeight lineHeight letterSpacing textColumns'),
			...allowing('textDecoration textTransform writingMode'),
			fontFamilies: { theme: presets('fontFamily', { Book: 'Georgia, serif', Code: 'monospace' }) },
			fontSizes: { theme: presets('size', { Small: '14px', Medium: '18px', Large: '24px' }) },
		},
	},
	styles: {
		background: { backgroundImage: { url: 'file:./dunes.svg' } },
		color: { text: 'var:preset|color|ink', background: 'var:preset|color|sand' },
		spacing: { padding: '16px' },
		typography: { lineHeight: '1.6' },
	},
	_links: {
		'vt:theme-file': [
			{
				name: 'file:./dunes.svg',
				href: builtInMedia.find(({ title }) => title === 'Dunes')!.url,
				target: 'styles.background.backgroundImage.url',
			},
		],
	},
});

/** The site's own theme, which enables the same controls but sets no colours. */
export const themeStyles = {
	settings: createTheme().settings,
	styles: { typography: { lineHeight: '1.6' } },
};
