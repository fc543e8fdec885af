import { Text } from 'react-native';

import { openAddress } from './open-address';
import { useColors } from '../style';

export interface FooterMessageLinkProps {
	href: string;
	/** The link's text. */
	value: string;
}

/** A link within the note below some settings. It opens outside the editor. */
export const FooterMessageLink = ({ href, value }: FooterMessageLinkProps) => (
	<Text role="link" style={{ color: useColors().accent }} onPress={() => openAddress(href)}>
		{value}
	</Text>
);
