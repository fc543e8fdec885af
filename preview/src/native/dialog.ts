import './dialog.css';

/** Creates an element with these properties and this content. */
export function element<Tag extends keyof HTMLElementTagNameMap>(
	tag: Tag,
	properties: Partial<HTMLElementTagNameMap[Tag]> = {},
	...content: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
	const made = Object.assign(document.createElement(tag), properties);
	made.append(...content);
	return made;
}

/**
 * Shows a dialog of the phone above everything else. Returns what the user chose, or undefined if the dialog
 * was closed without a choice.
 */
export function ask<Value>(
	title: string,
	build: (answer: (value: Value) => void) => (Node | string)[],
	className = '',
): Promise<Value | undefined> {
	return new Promise((resolve) => {
		let chosen: Value | undefined;
		const content = build((value) => {
			chosen = value;
			dialog.close();
		});
		const dialog = element(
			'dialog',
			{ className: `phone-dialog ${className}`, ariaLabel: title },
			element('h2', {}, title),
			...content,
		);
		dialog.addEventListener('click', (event) => event.target === dialog && dialog.close());
		dialog.addEventListener('close', () => {
			dialog.remove();
			resolve(chosen);
		});
		document.body.append(dialog);
		dialog.showModal();
	});
}

export interface Choice<Value> {
	label: string;
	value: Value;
	isDestructive?: boolean;
}

/** Shows a dialog with a message and a button for each choice. */
export function choose<Value>(title: string, message: string, choices: readonly Choice<Value>[]) {
	return ask<Value>(title, (answer) => [
		element('p', {}, message),
		element(
			'menu',
			{},
			...choices.map(({ label, value, isDestructive }) =>
				element('button', {
					textContent: label,
					className: isDestructive ? 'destructive' : '',
					onclick: () => answer(value),
				}),
			),
		),
	]);
}
