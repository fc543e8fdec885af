import { debounce } from '@veltrane/compose/plain';

/** Typed text becomes a step for undo after a pause of this length. */
const PAUSE = 1000;
/** So many letters typed without a pause are a step too, before some of them are deleted. */
const WORTH_A_STEP = 20;

/** What of a field's text is one step for undo. */
export class TypingSteps {
	/** The text before all that belongs to the next step; none where nothing does. */
	private before: string | undefined;

	constructor(
		private readonly read: () => string,
		private readonly close: () => void,
	) {}

	/** To be called before people write elsewhere: a step ends with the last change, whichever text that was in. */
	readonly end = () => {
		const { before } = this;
		this.before = undefined;
		if (before !== undefined && before !== this.read()) this.close();
	};

	private readonly endAfterPause = debounce(this.end, PAUSE);

	/** The field changes the text, which was this. */
	add(before: string): void {
		this.before ??= before;
		this.endAfterPause();
	}

	/** The field has gone. */
	readonly cancel = this.endAfterPause.cancel;

	endLongTyping(): void {
		const { length } = this.read();
		if (length - (this.before?.length ?? length) > WORTH_A_STEP) this.end();
	}
}
