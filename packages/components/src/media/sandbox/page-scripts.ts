/** The function with which a page posts a message to the app. Every phone's web view provides it. */
const POST = 'window.ReactNativeWebView.postMessage';

/**
 * Reports the height of the page whenever it may have changed. Sizes relative to the window are removed from
 * its styles: the window is as high as the page, and each would make the other grow.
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

/**
 * Returns the script that runs in the page after loading. `customJS` replaces the part that reports the
 * page's height.
 */
export const getPageScript = (
	customJS: string | undefined,
	eventNames: readonly string[],
): string =>
	// The phone's web view expects a script to end with a value.
	[customJS ?? reportHeight, ...eventNames.map(forwardEvents), 'true;'].join('\n');
