/*
 * Presents the element's `className` as a set of names. Nothing is cached: each call splits the
 * current string again, and changes write the whole string back.
 */
import type { HtmlElement } from './tree';

/** The class names of an element, without repeated ones. */
export class ClassList {
	constructor(private readonly element: HtmlElement) {}

	[Symbol.iterator](): Iterator<string> {
		return this.names().values();
	}

	get length(): number {
		return this.names().size;
	}

	contains(name: string): boolean {
		return this.names().has(name);
	}

	add(...added: string[]): void {
		this.write([...this.names(), ...added]);
	}

	remove(...removed: string[]): void {
		// Without this check, removing a name would assign `className` even where no attribute
		// exists.
		if (this.element.hasAttribute('class')) {
			this.write([...this.names()].filter((name) => !removed.includes(name)));
		}
	}

	private names(): Set<string> {
		// `match` returns null if there are no names, which gives an empty set.
		return new Set(this.element.className.match(/[^\t\n\f\r ]+/g));
	}

	private write(names: string[]): void {
		this.element.className = [...new Set(names)].join(' ');
	}
}
