import { Disabled } from '@veltrane/components/browser';
import { ServerBlockPreview, type ServerBlockPreviewProps } from '../server-preview';

/** What the site draws, to be looked at and not used. */
export const Preview = (props: ServerBlockPreviewProps) => (
	<Disabled>
		<ServerBlockPreview {...props} />
	</Disabled>
);
