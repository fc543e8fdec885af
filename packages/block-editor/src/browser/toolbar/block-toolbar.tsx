import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { useEffect, useRef } from 'react';
import { store } from '../../store';
import { BlockToolbar as Tools } from '../../toolbar/block-toolbar';
import { useSpokenPlace } from '../../toolbar/use-spoken-place';
import { useBlockRef } from '../canvas/block-refs';
import { BLOCK, getFrame } from '../canvas/keyboard';
import { TextKeys } from './text-keys';

const getStops = (toolbar: HTMLElement): HTMLElement[] =>
	[...toolbar.querySelectorAll<HTMLElement>('button, [tabindex]')].filter(
		(stop) => stop.tabIndex >= 0 && !stop.matches('[disabled], [aria-disabled=true]'),
	);

/** The outermost block around an element that neither is the selected one nor holds it. */
function findClosed(element: Element | null, selected: Element | null): Element | undefined {
	let closed: Element | undefined;
	for (let at = element?.closest(BLOCK); at; at = at.parentElement?.closest(BLOCK)) {
		if (at === selected || (selected && at.contains(selected))) break;
		closed = at;
	}
	return closed;
}

/** Lets the Tab key go on behind an element: a browser starts from where the focus was lost. */
function startBehind(element: Element): void {
	const mark = document.createElement('span');
	mark.tabIndex = -1;
	element.after(mark);
	mark.focus({ preventScroll: true });
	mark.remove();
}

/**
 * What can be done to the selected block. Wherever it is drawn, the Tab key comes to it right behind the
 * block's own texts, and goes on from there to what follows the block. The arrow keys lead from one tool to the
 * next. Of other blocks the Tab key finds the frames alone: a text selects its block as soon as it has the focus,
 * and nobody could get to the selected block's settings past it.
 */
export function BlockToolbar() {
	const toolbar = useRef<HTMLDivElement>(null);
	const clientId = useSelect((select) => select(store).getSelectedBlockClientId(), []);
	const block = useBlockRef(clientId ?? '');
	/** Where somebody came from. */
	const origin = useRef<Element>(null);
	/** The Tab key that is down, and what had the focus then. */
	const step = useRef<{ key: KeyboardEvent; from: Element | null; isBack: boolean }>(null);

	const isOwn = (element: Element | null) =>
		Boolean(element && block.current && element.closest(BLOCK) === block.current);

	function enter(from: Element): void {
		getStops(toolbar.current!)[0]?.focus();
		origin.current = from;
	}

	const press = useEvent((event: KeyboardEvent) => {
		const { activeElement } = document;
		step.current = null;
		if (toolbar.current!.contains(activeElement)) {
			moveInside(event);
		} else if (event.key === 'Tab') {
			step.current = { key: event, from: activeElement, isBack: event.shiftKey };
			const closed = !event.shiftKey && findClosed(activeElement, block.current);
			if (closed) startBehind(closed);
		} else if (isKeyboardEvent.alt(event, 'F10') && block.current?.contains(activeElement)) {
			event.preventDefault();
			enter(activeElement!);
		}
	});

	function moveInside(event: KeyboardEvent): void {
		const stops = getStops(toolbar.current!);
		const at = stops.indexOf(document.activeElement as HTMLElement);
		const isRightToLeft = getComputedStyle(toolbar.current!).direction === 'rtl';
		const [before, after] = [stops.at(at - 1), stops[(at + 1) % stops.length]];
		const [left, right] = isRightToLeft ? [after, before] : [before, after];
		const { current: from } = origin;
		// The block may be another by now, made of the one that somebody came from.
		const back = block.current?.contains(from) ? (from as HTMLElement) : getFrame(block.current);
		if (event.key === 'Tab') {
			// From there the browser itself finds what comes next.
			if (from?.isConnected && !block.current?.contains(from)) {
				// Whoever came here from the page around goes on there, past the other tools.
				stops.at(event.shiftKey ? 0 : -1)?.focus();
			} else {
				back?.focus();
				if (event.shiftKey) event.preventDefault();
			}
			return;
		}
		const next = {
			ArrowLeft: left,
			ArrowRight: right,
			Home: stops[0],
			End: stops.at(-1),
			Escape: back,
		}[event.key];
		if (next) {
			event.preventDefault();
			next.focus();
		}
	}

	/** Turns off to the toolbar on the way out of the block, and on the way back to it. */
	const follow = useEvent((event: FocusEvent) => {
		const { key, from, isBack } = step.current ?? {};
		step.current = null;
		// The browser leads on once the key has been heard; before, it was a text that moved.
		if (key?.eventPhase) return;
		const to = event.target;
		if (!(to instanceof Element)) return;
		if (toolbar.current!.contains(to)) {
			const last = event.relatedTarget as Element | null;
			// What a tool has opened gives the focus back to it.
			const isBackFromTool =
				!last || toolbar.current!.contains(last) || last.closest('[aria-modal]');
			if (!isBackFromTool) origin.current = last;
			return;
		}
		const frame = getFrame(findClosed(to, block.current));
		if (frame && frame !== to && from) {
			event.stopPropagation();
			frame.focus();
			return;
		}
		const [inside, outside] = isBack ? [to, from] : [from, to];
		if (!inside || !outside || !isOwn(inside) || block.current!.contains(outside)) return;
		if (inside.compareDocumentPosition(outside) & Node.DOCUMENT_POSITION_PRECEDING) return;
		event.stopPropagation();
		enter(inside);
	});

	useEffect(() => {
		// Before the texts: they keep such keys to themselves.
		document.addEventListener('keydown', press, { capture: true });
		document.addEventListener('focus', follow, { capture: true });
		return () => {
			document.removeEventListener('keydown', press, { capture: true });
			document.removeEventListener('focus', follow, { capture: true });
		};
	}, [press, follow]);

	return (
		<div
			ref={toolbar}
			role="toolbar"
			aria-label={__('Block tools')}
			style={{ display: 'contents' }}
		>
			<Tools />
			{clientId && <TextKeys clientId={clientId} />}
			{clientId && <SpokenPlace clientId={clientId} />}
		</div>
	);
}

function SpokenPlace({ clientId }: { clientId: string }): null {
	useSpokenPlace(clientId);
	return null;
}
