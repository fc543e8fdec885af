import { useEvent } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { useEffect, useRef, useState } from 'react';

/** Lets the user drop files on the parent element, and covers that element while files are dragged over it. */
export function DropZone({
	label = __('Drop files to upload'),
	onFilesDrop,
}: {
	label?: string;
	onFilesDrop: (files: File[]) => void;
}) {
	const ref = useRef<HTMLDivElement>(null);
	const [isOver, setIsOver] = useState(false);
	const drop = useEvent(onFilesDrop);
	useEffect(() => {
		const area = ref.current!.parentElement!;
		const stop = new AbortController();
		const on = (name: 'dragover' | 'dragleave' | 'drop', handle: (files: File[]) => void) =>
			area.addEventListener(
				name,
				(event) => {
					if (!event.dataTransfer?.types.includes('Files')) return;
					event.preventDefault();
					handle([...event.dataTransfer.files]);
				},
				{ signal: stop.signal },
			);
		on('dragover', () => setIsOver(true));
		on('dragleave', () => setIsOver(false));
		on('drop', (files) => {
			setIsOver(false);
			drop(files);
		});
		return () => stop.abort();
	}, [drop]);
	return (
		<div ref={ref} hidden={!isOver} className="components-drop-zone">
			{label}
		</div>
	);
}
