import { useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';

import type { Choices } from '../choices';
import type { Host } from '../host/host';

const sizes = { phone: { width: 390, height: 844 }, tablet: { width: 820, height: 1100 } };
const BEZEL = 24;
const nothing = () => () => {};

interface DeviceFrameProps {
	choices: Choices;
	/** The query of the address with which the editor was opened. */
	search: string;
	host: Host | undefined;
	onHost: (host: Host) => void;
}

/** The device with the editor, scaled to the available space. The host's own bar is above the editor. */
export function DeviceFrame({ choices, search, host, onHost }: DeviceFrameProps) {
	const upright = sizes[choices.device];
	const { width, height } = choices.isTurned
		? { width: upright.height, height: upright.width }
		: upright;
	const stage = useRef<HTMLElement>(null);
	const screen = useRef<HTMLIFrameElement>(null);
	const [scale, setScale] = useState(1);

	useLayoutEffect(() => {
		const observer = new ResizeObserver(([entry]) => {
			const room = entry!.contentRect;
			const fitting = Math.min(room.width / (width + BEZEL), room.height / (height + BEZEL));
			setScale(Math.min(1, fitting));
		});
		observer.observe(stage.current!);
		return () => observer.disconnect();
	}, [width, height]);

	useLayoutEffect(() => {
		const frame = screen.current!;
		const found = () => onHost(frame.contentWindow!.host!);
		frame.addEventListener('host', found);
		return () => frame.removeEventListener('host', found);
	}, [onHost]);

	return (
		<main className="stage" ref={stage}>
			<div
				className={`device device--${choices.device}`}
				data-turned={choices.isTurned || undefined}
				style={{ width, height, zoom: scale }}
			>
				<div className="status-bar">
					<time>9:41</time>
					<span className="status-bar-battery" />
				</div>
				<HostBar host={host} />
				<iframe
					ref={screen}
					title="Editor"
					src={`?${new URLSearchParams([...new URLSearchParams(search), ['bare', ''], ['keyboard', choices.keyboard]])}`}
				/>
				{choices.platform === 'android' ? (
					<div className="navigation-bar">
						<button type="button" aria-label="Back" onClick={() => host?.pressBack()}>
							◁
						</button>
					</div>
				) : (
					<div className="home-indicator" />
				)}
			</div>
		</main>
	);
}

function HostBar({ host }: { host: Host | undefined }) {
	const state = useSyncExternalStore(host?.subscribe ?? nothing, () => host?.state);
	const isReady = state?.unsupportedBlocks !== undefined;
	return (
		// Tapping the host's bar must not take the focus from the editor, because the keyboard would close.
		<div className="host-bar" onPointerDown={(event) => event.preventDefault()}>
			<button
				type="button"
				aria-label="Undo"
				disabled={!state?.canUndo}
				onClick={() => host?.emit('onUndoPressed')}
			>
				↶
			</button>
			<button
				type="button"
				aria-label="Redo"
				disabled={!state?.canRedo}
				onClick={() => host?.emit('onRedoPressed')}
			>
				↷
			</button>
			<button type="button" disabled={!host} onClick={() => host?.emit('toggleHTMLMode')}>
				HTML
			</button>
			<button type="button" disabled={!host} onClick={() => host?.emit('showEditorHelp')}>
				Help
			</button>
			<button
				type="button"
				className="host-bar-save"
				disabled={!isReady}
				onClick={() => void host?.save()}
			>
				Save
			</button>
		</div>
	);
}
