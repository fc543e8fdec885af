export type PlatformName = 'ios' | 'android' | 'web';

let platform: PlatformName = 'web';
let hasAppleKeys = false;

/** Says on which system the editor runs; the app's start calls it before anything asks. */
export function setPlatform(name: PlatformName, isApple = name === 'ios'): void {
	platform = name;
	hasAppleKeys = isApple;
}

/** The system the editor runs on, for models that must not load a view to learn it. */
export function getPlatform(): PlatformName {
	return platform;
}

/** Whether this is one of Apple's systems, whose keys are others; ask when it matters, not at load. */
export function isAppleOS(): boolean {
	return hasAppleKeys;
}
