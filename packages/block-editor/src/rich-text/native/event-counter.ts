/**
 * Both sides can change a text at the same moment. The native view numbers its events, the editor sends
 * back the number of the last one that it took in, and so each side knows which text is the newer one.
 */
export class EventCounter {
	/** Goes back to the view with every text; absent, the view takes the text whatever it has sent. */
	last: number | undefined;

	constructor(private readonly isIOS: boolean) {}

	/** Whether an event tells of a text that the editor has replaced since. */
	isStale(eventCount: number, handler: string): boolean {
		if (this.isIOS || this.last === undefined || eventCount > this.last) {
			return false;
		}
		console.log(
			`Dropping ${handler} from Marquet as its event counter is older than latest sent to the native side. Got ${eventCount} but lastEventCount is ${this.last}.`,
		);
		return true;
	}

	accept(eventCount: number): void {
		this.last = eventCount;
	}

	/** Makes the view take the next text, and events that are on their way already count as old. */
	force(): void {
		this.last = this.isIOS || this.last === undefined ? undefined : this.last + 100;
	}
}
