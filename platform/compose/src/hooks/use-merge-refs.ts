import { useCallback, useInsertionEffect, useLayoutEffect, useRef } from 'react';
import type { Ref, RefCallback } from 'react';

interface Attachment<Node> {
	ref: Ref<Node> | undefined;
	detach: () => void;
}

function attach<Node>(ref: Ref<Node> | undefined, node: Node): Attachment<Node> {
	if (typeof ref === 'function') {
		const cleanUp = ref(node);
		return { ref, detach: typeof cleanUp === 'function' ? cleanUp : () => ref(null) };
	}
	if (ref) {
		ref.current = node;
	}
	return {
		ref,
		detach() {
			if (ref) {
				ref.current = null;
			}
		},
	};
}

/**
 * Returns one ref that sets several others. If one of them changes between renderings, only that one is
 * detached and attached, so that the effects of the others don't run again.
 */
export function useMergeRefs<Node>(refs: Array<Ref<Node> | undefined>): RefCallback<Node> {
	const latest = useRef(refs);
	const attached = useRef<{ node: Node; attachments: Attachment<Node>[] } | null>(null);

	useInsertionEffect(() => {
		latest.current = refs;
	});
	useLayoutEffect(() => {
		const current = attached.current;
		if (!current) {
			return;
		}
		const exchanged = refs.map((ref, index) => current.attachments[index]?.ref !== ref);
		current.attachments.forEach(({ detach }, index) => {
			if (exchanged[index] ?? true) {
				detach();
			}
		});
		current.attachments = refs.map((ref, index) =>
			exchanged[index] ? attach(ref, current.node) : current.attachments[index]!,
		);
	});

	// The refs are detached by a call with null, and not by a returned clean-up function, because views that
	// merge refs themselves drop what a ref returns.
	return useCallback((node: Node | null) => {
		attached.current?.attachments.forEach(({ detach }) => detach());
		attached.current = node && {
			node,
			attachments: latest.current.map((ref) => attach(ref, node)),
		};
	}, []);
}
