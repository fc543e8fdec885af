export type Announcer = (message: string) => void;

let announce: Announcer = () => {};

/** Says how messages reach the screen reader; the app's start installs the platform's way. */
export function setAnnouncer(announcer: Announcer): void {
	announce = announcer;
}

/**
 * Has the screen reader announce the message. Models may call this anywhere: it loads no view and
 * is silent until an announcer is installed. The platform knows one politeness only.
 */
export function speak(message: string, _politeness?: 'polite' | 'assertive'): void {
	announce(message);
}
