export type PlatformName = 'ios' | 'android' | 'web';

let platform: PlatformName = 'web';
let hasAppleKeys = false;

/** Sets the system on which the editor runs. The app's start calls this before any code reads the system. */
export function setPlatform(name: PlatformName, isApple = name === 'ios'): void {
	platform = name;
	hasAppleKeys = isApple;
}

/** Returns the system on which the editor runs. Models can call this without loading a view. */
export function getPlatform(): PlatformName {
	return platform;
}

/**
 * Whether the editor runs on a system of Apple, whose keyboards have other modifier keys. Call this when the
 * answer is needed, not when a module loads: the system may not be set then.
 */
export function isAppleOS(): boolean {
	return hasAppleKeys;
}
