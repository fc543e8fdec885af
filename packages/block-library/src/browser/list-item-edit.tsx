import type { ComponentProps, ReactNode } from 'react';
import { ListItemEdit as PhoneListItemEdit } from '../list-item/edit';
import { useSpace } from './use-space';

/** An item that a keyboard moves between the levels. */
export function ListItemEdit(props: ComponentProps<typeof PhoneListItemEdit>): ReactNode {
	return (
		<div ref={useSpace(props.clientId)}>
			<PhoneListItemEdit {...props} />
		</div>
	);
}
