export type Politeness = 'polite' | 'assertive';
export type Announcer = (message: string, politeness: Politeness) => void;

let announce: Announcer = () => {};

/**
 * Sets the function that passes messages to the screen reader. The editor's start-up calls this with the
 * announcer for the platform.
 */
export function setAnnouncer(announcer: Announcer): void {
	announce = announcer;
}

/**
 * Lets the screen reader announce a message. Models may call this function anywhere: it loads no view, and
 * does nothing until an announcer is installed. On phones, `politeness` makes no difference.
 */
export function speak(message: string, politeness: Politeness = 'polite'): void {
	announce(message, politeness);
}
