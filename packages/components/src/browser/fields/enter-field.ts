/**
 * Gives the keyboard to a field that a click has just brought up. Whoever has pressed a key for the field goes on from
 * there, and only sees it.
 */
export function enterField(field: HTMLInputElement | null): void {
	field?.scrollIntoView({ block: 'nearest' });
	if (document.activeElement?.matches(':is(button, input):focus-visible')) return;
	field?.focus();
	field?.select();
	// After a click on the words beside a box, WebKit gives the focus to the box, but only now.
	setTimeout(() => field?.focus());
}
