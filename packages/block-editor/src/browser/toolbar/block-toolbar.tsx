import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { createStyles, fontSize, spacing } from '@veltrane/components/style';
import { useEvent } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { isKeyboardEvent } from '@veltrane/keycodes';
import { type ReactNode, useEffect, useRef } from 'react';
import { Text } from 'react-native';
import { store } from '../../store';
import { BlockControls } from '../../toolbar/block-controls';
import { useBlockDisplayTitle } from '../../toolbar/block-title';
import { BlockToolbar as Tools } from '../../toolbar/block-toolbar';
import { NavigateUpIcon } from '../../toolbar/floating-toolbar/icons';
import { useSpokenPlace } from '../../toolbar/use-spoken-place';
import { useBlockRef } from '../canvas/block-refs';
import { BLOCK, getFrame, useGoToBlock } from '../canvas/keyboard';
import { TextKeys } from './text-keys';

const getStops = (toolbar: HTMLElement): HTMLElement[] =>
	[...toolbar.querySelectorAll<HTMLElement>('button, [tabindex]')].filter(
		(stop) => stop.tabIndex >= 0 && !stop.matches('[disabled], [aria-disabled=true]'),
	);

/** Returns the outermost block around the element that is neither the selected block nor a container of it. */
function findClosed(element: Element | null, selected: Element | null): Element | undefined {
	let closed: Element | undefined;
	for (let at = element?.closest(BLOCK); at; at = at.parentElement?.closest(BLOCK)) {
		if (at === selected || (selected && at.contains(selected))) break;
		closed = at;
	}
	return closed;
}

/** Makes the Tab key continue after the element: the browser moves on from a temporary one that has the focus. */
function startBehind(element: Element): void {
	const mark = document.createElement('span');
	mark.tabIndex = -1;
	element.after(mark);
	mark.focus({ preventScroll: true });
	// If it were gone before the browser moves on, Safari would begin at the element in front of it, which is this one.
	setTimeout(() => mark.remove());
}

/**
 * The toolbar of the selected block. Wherever the toolbar is rendered, the Tab key reaches it after the
 * block's own texts, and continues from there with the content that follows the block. The arrow keys move
 * between the buttons. In all other blocks, the Tab key stops only at the frame. If it stopped at their
 * texts, each text would select its own block, and the user could never move on to the settings of the
 * selected block.
 */
export function BlockToolbar() {
	const toolbar = useRef<HTMLDivElement>(null);
	const clientId = useSelect((select) => select(store).getSelectedBlockClientId(), []);
	const block = useBlockRef(clientId ?? '');
	/** The element from which the user moved to the toolbar. */
	const origin = useRef<Element>(null);
	/** The event of the Tab key that was pressed last, and the element that had the focus then. */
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
		// If the block was transformed in the meantime, `from` isn't part of the new block, whose frame gets
		// the focus instead.
		const back = block.current?.contains(from) ? (from as HTMLElement) : getFrame(block.current);
		if (event.key === 'Tab') {
			// The handler only moves the focus to the right starting point. The browser then moves it on to
			// the next element.
			if (from?.isConnected && !block.current?.contains(from)) {
				// The user has come from outside of the block. The focus moves to the last button, or with
				// Shift to the first, from which the browser then leaves the toolbar.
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

	/**
	 * Moves the focus to the toolbar when the Tab key leaves the block for the content after it, and when it
	 * comes back from there.
	 */
	const follow = useEvent((event: FocusEvent) => {
		const { key, from, isBack } = step.current ?? {};
		step.current = null;
		// The browser moves the focus after the key event. If the event is still being dispatched, a text has
		// moved the focus itself.
		if (key?.eventPhase) return;
		const to = event.target;
		// The toolbar may be just going, together with a popover that gives the focus back.
		if (!(to instanceof Element) || !toolbar.current) return;
		if (toolbar.current.contains(to)) {
			const last = event.relatedTarget as Element | null;
			// The focus may come back from a dialog that a button has opened. The user's origin is still the
			// same then.
			const isBackFromTool =
				!last || toolbar.current.contains(last) || last.closest('[role=dialog]');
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
		// The capture phase comes before the listeners of the texts, which stop the propagation of such keys.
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
			{clientId && <ContainerButton clientId={clientId} />}
			<BlockControls.Slot group="parent" />
			<Tools />
			{clientId && <TextKeys clientId={clientId} />}
			{clientId && <SpokenPlace clientId={clientId} />}
		</div>
	);
}

const useStyles = createStyles((colors) => ({
	label: { paddingEnd: spacing.small, fontSize: fontSize.small, color: colors.text },
}));

/**
 * Leads to the container of the selected block, by its name: that is where one looks for the width of a column or the
 * colour behind a group. Clicks hardly lead there, as they go to the nearest text.
 */
function ContainerButton({ clientId }: { clientId: string }): ReactNode {
	const container = useSelect((select) => select(store).getBlockRootClientId(clientId), [clientId]);
	const title = useBlockDisplayTitle({ clientId: container, maximumLength: 20 });
	const { label } = useStyles();
	const goToBlock = useGoToBlock();
	return (
		container && (
			<ToolbarGroup>
				<ToolbarButton
					title={`${__('Navigate Up')}: ${title}`}
					icon={NavigateUpIcon}
					fixedRatio={false}
					onClick={() => goToBlock(container)}
				>
					<Text style={label}>{title}</Text>
				</ToolbarButton>
			</ToolbarGroup>
		)
	);
}

function SpokenPlace({ clientId }: { clientId: string }): null {
	useSpokenPlace(clientId);
	return null;
}
