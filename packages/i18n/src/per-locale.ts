/**
 * Creates the function `perLocale(build)`. It returns a function that calls `build` when it is first called,
 * and returns the same value until the translations change. It is for tables with translated labels, which
 * would otherwise keep the language in which their module was loaded.
 */
export function createPerLocale(subscribe: (listener: () => void) => () => void) {
	let version = 0;
	subscribe(() => {
		version++;
	});
	return function perLocale<T>(build: () => T): () => T {
		let built: { value: T; version: number } | undefined;
		return () => {
			if (built?.version !== version) {
				built = { value: build(), version };
			}
			return built.value;
		};
	};
}
