import type { BlockAttributeValues } from '@veltrane/blocks';
import { type Details, type Field, SYNCED_FIELDS, attributeOf, pickDetails } from './fields';

/**
 * Tells who is right where a block and the service differ about a video: the user for values that they have
 * chosen, the service for all others. A difference alone proves nothing, since a block holds defaults and
 * old values until the service has answered, and undo can bring those back.
 */
export class Comparison {
	/** What was last received from the service or written to it. */
	private known: Details = {};
	/** For each value that the user has given a field, how many choices came before. */
	private readonly chosen = new Map<string, number>();
	private choices = 0;

	/** Begins with what the user chose while the post was open before, and the service didn't take. */
	constructor(unsent: Details = {}) {
		for (const [field, value] of Object.entries(unsent)) {
			this.noteChoice(field as Field, value);
		}
	}

	/** Notes attributes that the user has set. */
	choose(attributes: BlockAttributeValues): void {
		for (const field of SYNCED_FIELDS.filter((each) => attributeOf(each) in attributes)) {
			this.noteChoice(field, attributes[attributeOf(field)]);
		}
	}

	/** Whether the user has given a field this value, and the service doesn't have it. */
	isChange(field: Field, value: unknown): boolean {
		return value !== this.known[field] && this.chosen.has(choice(field, value));
	}

	/** What the service lacks of the video's blocks. Where copies differ, the latest choice holds. */
	getChanges(blocks: readonly BlockAttributeValues[]): Details {
		return pickDetails((field) => {
			const rank = (value: unknown) => this.chosen.get(choice(field, value)) ?? -1;
			const [latest] = blocks
				.map((attributes): unknown => attributes[attributeOf(field)])
				.sort((one, other) => rank(other) - rank(one));
			return this.isChange(field, latest) ? latest : undefined;
		});
	}

	know(details: Details): void {
		this.known = { ...this.known, ...pickDetails((field) => details[field]) };
	}

	/** Notes that the service has taken changes. Undoing them is a choice too, and is sent in its turn. */
	knowWritten(changes: Details): void {
		for (const field of SYNCED_FIELDS.filter((each) => each in changes)) {
			this.noteChoice(field, this.known[field]);
		}
		this.know(changes);
	}

	private noteChoice(field: Field, value: unknown): void {
		this.chosen.set(choice(field, value), this.choices++);
	}
}

const choice = (field: Field, value: unknown): string => `${field}=${JSON.stringify(value)}`;
