import { type CSSProperties, createRef } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { expect, it, onTestFinished } from 'vitest';
import { useBlockRefProvider } from '../canvas/block-refs';
import { PrivateBlockPopover } from './block-popover';

const Block = ({ clientId, ...place }: { clientId: string } & CSSProperties) => (
	<div
		ref={useBlockRefProvider(clientId)}
		style={{ position: 'absolute', width: 50, height: 50, ...place }}
	/>
);

it('stands over two blocks while both are there, and passes the wheel on', async () => {
	const root = createRoot(document.body.appendChild(document.createElement('div')));
	onTestFinished(() => root.unmount());
	const [content, popover] = [createRef<HTMLDivElement>(), createRef<HTMLDivElement>()];
	const draw = (hasLast: boolean) =>
		flushSync(() =>
			root.render(
				<div style={{ position: 'fixed', inset: 0 }}>
					<div ref={content} style={{ height: 10, overflow: 'auto' }}>
						<div style={{ height: 100 }} />
					</div>
					<Block clientId="first" left={80} top={60} />
					{hasLast && <Block clientId="last" left={30} top={120} />}
					<PrivateBlockPopover
						ref={popover}
						clientId="first"
						bottomClientId="last"
						__unstableContentRef={content}
					>
						Tools
					</PrivateBlockPopover>
				</div>,
			),
		);
	draw(true);
	await expect
		.poll(() => popover.current?.getBoundingClientRect().toJSON())
		.toMatchObject({ left: 30, bottom: 60 });
	popover.current!.dispatchEvent(new WheelEvent('wheel', { deltaY: 40 }));
	expect(content.current!.scrollTop).toBe(40);
	draw(false);
	await expect.poll(() => popover.current).toBeNull();
});
