import { Disabled } from '@veltrane/components/browser';
import { ServerBlockPreview, type ServerBlockPreviewProps } from '../server-preview';

/** A block as the site renders it. The user can't interact with it. */
export const Preview = (props: ServerBlockPreviewProps) => (
	<Disabled>
		<ServerBlockPreview {...props} />
	</Disabled>
);
