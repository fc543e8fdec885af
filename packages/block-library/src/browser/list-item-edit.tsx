import type { ComponentProps, ReactNode } from 'react';
import { ListItemEdit as PhoneListItemEdit } from '../list-item/edit';
import { useSpace } from './use-space';

/** A list item that can be moved between levels with the keyboard. */
export function ListItemEdit(props: ComponentProps<typeof PhoneListItemEdit>): ReactNode {
	return (
		<div ref={useSpace(props.clientId)} className="blocks-list-item">
			<PhoneListItemEdit {...props} />
		</div>
	);
}
