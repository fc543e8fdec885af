import type { BlockAttributeValues } from '@veltrane/blocks';
import { type Details, type Field, SYNCED_FIELDS, attributeOf, pickDetails } from './fields';

/**
 * Decides whether the block's or the service's value of a video's detail is the right one. The block's value
 * counts if the user has chosen it, otherwise the service's. A mere difference proves nothing: until the
 * service has answered, a block has defaults and old values, and undo can bring them back.
 */
export class Comparison {
	/** The details that were last received from the service or written to it. */
	private known: Details = {};
	/** The values that the user has chosen for each field, each with its number in the order of the choices. */
	private readonly chosen = new Map<string, number>();
	private choices = 0;

	/** Begins with the user's earlier changes that were saved with the post but haven't reached the service. */
	constructor(unsent: Details = {}) {
		for (const [field, value] of Object.entries(unsent)) {
			this.noteChoice(field as Field, value);
		}
	}

	/** Records the attributes that the user has set. */
	choose(attributes: BlockAttributeValues): void {
		for (const field of SYNCED_FIELDS.filter((each) => attributeOf(each) in attributes)) {
			this.noteChoice(field, attributes[attributeOf(field)]);
		}
	}

	/** Whether the user has chosen this value for the field, and the service doesn't have it. */
	isChange(field: Field, value: unknown): boolean {
		return value !== this.known[field] && this.chosen.has(choice(field, value));
	}

	/**
	 * Returns the user's changes that the service doesn't have. If several blocks show the video with
	 * different details, the user's latest choice counts.
	 */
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

	/**
	 * Records that the service has accepted the changes. The former values count as chosen too, so that
	 * undoing the changes is sent as well.
	 */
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
