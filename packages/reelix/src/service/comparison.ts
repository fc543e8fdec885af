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
	private readonly chosen = new Set<string>();

	/** Notes attributes that the user has set. */
	choose(attributes: BlockAttributeValues): void {
		for (const field of SYNCED_FIELDS) {
			if (attributeOf(field) in attributes) {
				this.chosen.add(choice(field, attributes[attributeOf(field)]));
			}
		}
	}

	/** What the user has changed in this block that the service doesn't have. */
	getChanges(attributes: BlockAttributeValues): Details {
		return pickDetails((field) => {
			const value: unknown = attributes[attributeOf(field)];
			return value !== this.known[field] && this.chosen.has(choice(field, value))
				? value
				: undefined;
		});
	}

	/** The attributes that a block has to take over when the service has these details. Ask before `know`. */
	getUpdates(attributes: BlockAttributeValues, details: Details): BlockAttributeValues {
		const changes = this.getChanges(attributes);
		return Object.fromEntries(
			SYNCED_FIELDS.filter((field) => details[field] !== undefined && !(field in changes))
				.map((field) => [attributeOf(field), details[field]] as const)
				.filter(([name, value]) => attributes[name] !== value),
		);
	}

	know(details: Details): void {
		this.known = { ...this.known, ...pickDetails((field) => details[field]) };
	}

	/** Notes that the service has taken changes. Undoing them is a choice too, and is sent in its turn. */
	knowWritten(changes: Details): void {
		for (const field of SYNCED_FIELDS.filter((each) => each in changes)) {
			this.chosen.add(choice(field, this.known[field]));
		}
		this.know(changes);
	}
}

const choice = (field: Field, value: unknown): string => `${field}=${JSON.stringify(value)}`;
