import { debounce } from '@veltrane/compose/plain';

/** After a pause of this many milliseconds, what was typed becomes an undo step. */
const PAUSE = 1000;
/**
 * If more letters than this were typed without a pause, they become an undo step before Backspace or Delete
 * removes some of them.
 */
const WORTH_A_STEP = 20;

/** Divides the changes of a field's text into undo steps. */
export class TypingSteps {
	/** The text before the first change of the current undo step; undefined if there is no change yet. */
	private before: string | undefined;

	constructor(
		private readonly read: () => string,
		private readonly close: () => void,
	) {}

	/**
	 * Ends the current undo step. Must be called before the user writes in another text, because the step
	 * ends with the last change in any text.
	 */
	readonly end = () => {
		const { before } = this;
		this.before = undefined;
		if (before !== undefined && before !== this.read()) this.close();
	};

	private readonly endAfterPause = debounce(this.end, PAUSE);

	/** Notes a change of the text, which was `before` until then. */
	add(before: string): void {
		this.before ??= before;
		this.endAfterPause();
	}

	/** Must be called when the field is removed. */
	readonly cancel = this.endAfterPause.cancel;

	endLongTyping(): void {
		const { length } = this.read();
		if (length - (this.before?.length ?? length) > WORTH_A_STEP) this.end();
	}
}
