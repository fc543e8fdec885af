import { useLayoutEffect, useRef } from 'react';

import type { LogEntry } from '../host/host';

function written(value: unknown): string {
	if (typeof value === 'function') return 'callback';
	return typeof value === 'string' ? `“${value}”` : JSON.stringify(value);
}

/** Lists the requests of the editor and the events of the host, the newest last. */
export function Log({ entries }: { entries: readonly LogEntry[] }) {
	const list = useRef<HTMLOListElement>(null);
	useLayoutEffect(() => {
		list.current!.scrollTop = list.current!.scrollHeight;
	}, [entries]);
	return (
		<section className="log">
			<h2>Bridge</h2>
			<ol ref={list}>
				{entries.map(({ id, kind, name, values }) => (
					<li key={id} className={kind} title={values.map(written).join('\n')}>
						<span aria-label={kind}>{kind === 'event' ? '→' : '←'}</span>
						<b>{name}</b> {values.map(written).join(', ').slice(0, 200)}
					</li>
				))}
			</ol>
		</section>
	);
}
