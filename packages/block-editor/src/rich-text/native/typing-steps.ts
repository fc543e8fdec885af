import { debounce } from '@veltrane/compose/plain';

/** Typed text becomes a step for undo after a pause of this length. */
const PAUSE = 1000;
/** So many letters typed without a pause are a step too, before some of them are deleted. */
const WORTH_A_STEP = 20;

/** What of a field's text is one step for undo. */
export class TypingSteps {
	/** Whether the last change is one step with those that follow it. */
	isPassing = false;

	constructor(
		private last: string,
		private readonly read: () => string,
		private readonly close: () => void,
	) {}

	readonly end = () => {
		this.isPassing = false;
		if (this.read() === this.last) return;
		this.close();
		this.last = this.read();
	};

	readonly endAfterPause = debounce(this.end, PAUSE);

	/** Keeps what was just typed from going with the next change when that is undone. */
	endTyping(): void {
		if (!this.isPassing) this.end();
	}

	endLongTyping(): void {
		if (this.read().length - this.last.length > WORTH_A_STEP) this.endTyping();
	}
}
