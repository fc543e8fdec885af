import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, it } from 'vitest';
import { BlockRefsProvider } from '../../provider/block-refs-provider';
import { useBlockElement, useBlockRef, useBlockRefProvider } from './block-refs';

const Block = ({ clientId, text }: { clientId: string; text: string }) => (
	<p ref={useBlockRefProvider(clientId)}>{text}</p>
);

it('follows the element of a block, and keeps those of an inner editor apart', () => {
	const refs = new Set<{ readonly current: HTMLElement | null }>();
	function Reader({ clientId }: { clientId: string }) {
		refs.add(useBlockRef(clientId));
		return <output>{useBlockElement(clientId)?.textContent ?? 'none'}</output>;
	}
	const page = document.createElement('div');
	const root = createRoot(page);
	function read(clientId: string, blocks: ReactNode) {
		flushSync(() =>
			root.render(
				<BlockRefsProvider>
					<Reader clientId={clientId} />
					{blocks}
				</BlockRefsProvider>,
			),
		);
		return [page.querySelector('output')!.textContent, [...refs][0]!.current?.textContent];
	}

	expect(read('a', null)).toEqual(['none', undefined]);
	expect(read('a', <Block clientId="a" text="One" />)).toEqual(['One', 'One']);
	expect(read('a', <Block clientId="b" text="Two" />)).toEqual(['none', undefined]);
	expect(read('b', <Block clientId="b" text="Two" />)).toEqual(['Two', 'Two']);
	const inner = (
		<BlockRefsProvider>
			<Block clientId="b" text="Inner" />
		</BlockRefsProvider>
	);
	expect(read('b', inner)).toEqual(['none', undefined]);
	expect(refs.size).toBe(1);
	root.unmount();
});
