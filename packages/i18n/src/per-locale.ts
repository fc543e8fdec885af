/**
 * Makes `perLocale(build)`: a function that builds a value with translated labels when it is first asked
 * for and gives the same value until the translations change. For tables that would otherwise keep the
 * language in which their module was loaded.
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
