/** What pages call to reach the app, in every web view of a phone. */
const POST = 'window.ReactNativeWebView.postMessage';

/**
 * Reports the height of the page whenever it may have changed. Sizes that follow the window are taken
 * away: the window is as high as the page, and each would make the other grow.
 */
const reportHeight = `(function () {
	if (!window.MutationObserver || !document.body || !window.parent) return;

	function report() {
		var box = document.body.getBoundingClientRect();
		${POST}(JSON.stringify({ action: 'resize', width: box.width, height: box.height }));
	}
	new MutationObserver(report).observe(document.body, {
		attributes: true,
		characterData: true,
		childList: true,
		subtree: true,
	});
	window.addEventListener('load', report, true);

	function clearWindowSizes(owner) {
		if (!owner.style) return;
		['width', 'height', 'minHeight', 'maxHeight'].forEach(function (name) {
			if (/^\\d+[sld]?v(w|h|i|b|min|max)$/.test(owner.style[name])) owner.style[name] = '';
		});
	}
	document.querySelectorAll('[style]').forEach(clearWindowSizes);
	Array.from(document.styleSheets).forEach(function (sheet) {
		try {
			Array.from(sheet.cssRules).forEach(clearWindowSizes);
		} catch (error) {
			// The rules of other sites can't be read.
		}
	});

	document.body.style.position = 'absolute';
	document.body.style.width = '100%';
	document.body.setAttribute('data-resizable-iframe-connected', '');
	report();
	window.addEventListener('resize', report, true);
	window.addEventListener('orientationchange', report, true);
})();`;

const forwardEvents = (
	name: string,
) => `window.addEventListener(${JSON.stringify(name)}, function (event) {
	${POST}(JSON.stringify(Object.assign({ type: ${JSON.stringify(name)} }, event.data)));
});`;

/** The script that runs in the page once it has loaded; `customJS` takes the place of the report of its height. */
export const getPageScript = (
	customJS: string | undefined,
	eventNames: readonly string[],
): string =>
	// The phone's bridge expects a value at the end.
	[customJS ?? reportHeight, ...eventNames.map(forwardEvents), 'true;'].join('\n');
