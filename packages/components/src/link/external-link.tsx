import { __ } from '@veltrane/i18n';
import { external } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Pressable, Text } from 'react-native';

import { Icon } from '../basics/icon';
import { openAddress } from './open-address';
import { createStyles, spacing } from '../style';

export interface ExternalLinkProps {
	href: string;
	children?: ReactNode;
}

/** A text that opens an address outside the editor. */
export function ExternalLink({ href, children }: ExternalLinkProps) {
	const styles = useStyles();
	return (
		<Pressable
			role="link"
			aria-label={__('Open link in a browser')}
			style={styles.link}
			onPress={() => openAddress(href)}
		>
			<Text style={styles.text}>{children}</Text>
			<Icon icon={external} size={18} style={styles.text} />
		</Pressable>
	);
}

const useStyles = createStyles((colors) => ({
	link: { flexDirection: 'row', alignItems: 'center', gap: spacing.tiny },
	text: { color: colors.accent },
}));
