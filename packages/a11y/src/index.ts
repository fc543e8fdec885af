export type Politeness = 'polite' | 'assertive';
export type Announcer = (message: string, politeness: Politeness) => void;

let announce: Announcer = () => {};

/** Says how messages reach the screen reader; the editor's start installs the platform's way. */
export function setAnnouncer(announcer: Announcer): void {
	announce = announcer;
}

/**
 * Has the screen reader announce the message. Models may call this anywhere: it loads no view and
 * is silent until an announcer is installed. Phones know one politeness only.
 */
export function speak(message: string, politeness: Politeness = 'polite'): void {
	announce(message, politeness);
}
