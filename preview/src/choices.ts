/** What the page's address chooses, so that tests and pictures can open any state. */
export interface Choices {
	/** A page of views instead of the phone. Empty: the list of pages. */
	page?: string;
	/** Absent: both beside each other, or what the browser prefers. */
	scheme?: 'light' | 'dark';
	dir: 'ltr' | 'rtl';
	/** Shows what lies inside the phone's frame and nothing around it. */
	bare: boolean;
}

function oneOf<Value extends string>(value: string | null, values: readonly Value[]) {
	return values.find((known) => known === value);
}

export function readChoices(search: string): Choices {
	const query = new URLSearchParams(search);
	return {
		page: query.get('page') ?? undefined,
		scheme: oneOf(query.get('scheme'), ['light', 'dark']),
		dir: oneOf(query.get('dir'), ['rtl']) ?? 'ltr',
		bare: query.has('bare'),
	};
}
