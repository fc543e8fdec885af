const WRAPPER = '.vt-block-embed__wrapper';

/** The height of an embed relative to its width, by the class name of its aspect ratio. */
const RATIOS = {
	'21-9': '42.85%',
	'18-9': '50%',
	'16-9': '56.25%',
	'4-3': '75%',
	'1-1': '100%',
	'9-16': '177.77%',
	'1-2': '200%',
};

/** Makes embeds fill the width and keep their aspect ratio. */
export const baseStyle = `
body { margin: 0; }
html, body, body > div, body > div iframe { width: 100%; }
body > div > * { margin-top: 0 !important; margin-bottom: 0 !important; }
${WRAPPER} { position: relative; }
body.vt-has-aspect-ratio > div iframe { height: 100%; overflow: hidden; }
${WRAPPER}.vt-has-aspect-ratio::before { content: ""; display: block; padding-top: 50%; }
.vt-has-aspect-ratio iframe { position: absolute; top: 0; right: 0; bottom: 0; left: 0; width: 100%; height: 100%; }
${Object.entries(RATIOS)
	.map(([name, height]) => `${WRAPPER}.vt-embed-aspect-${name}::before { padding-top: ${height}; }`)
	.join('\n')}
`;
