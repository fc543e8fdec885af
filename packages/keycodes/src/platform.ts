export type PlatformName = 'ios' | 'android' | 'web';

let platform: PlatformName = 'web';

/** Says on which system the editor runs; the app's start calls it before anything asks. */
export function setPlatform(name: PlatformName): void {
	platform = name;
}

/** The system the editor runs on, for models that must not load a view to learn it. */
export function getPlatform(): PlatformName {
	return platform;
}

/** Whether this is Apple's phone system; ask when it matters, not at load. */
export function isAppleOS(): boolean {
	return platform === 'ios';
}
