import {
	type ParamListBase,
	type RouteProp,
	useNavigation,
	useRoute,
} from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { BottomSheet, Chevron, PanelBody } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import { check } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { blockSettingsScreens } from './screens';

/** The parameters that a block passes to the screen. */
export interface ImageLinkParams {
	/** The address that the media currently links to. */
	inputValue?: string;
	linkDestination?: 'none' | 'media' | 'attachment' | 'custom';
	imageUrl?: string;
	/** Undefined for media without a page of its own on the site. */
	attachmentPageUrl?: string;
}

/**
 * The screen on which the user chooses where media links to. It returns the chosen address to the previous
 * screen.
 */
export function ImageLinkDestinationsScreen({ url = '' }: { url?: string }): ReactNode {
	const { navigate, goBack } = useNavigation<StackNavigationProp<ParamListBase>>();
	const { params = {} } = useRoute<RouteProp<Record<string, ImageLinkParams | undefined>>>();
	const { inputValue = url, linkDestination, imageUrl, attachmentPageUrl } = params;
	const styles = useStyles();

	const answer = (address?: string) => () =>
		navigate(blockSettingsScreens.settings, { inputValue: address, text: '' });
	const isCustom = linkDestination === 'custom';
	const customUrl = isCustom ? inputValue : '';
	const options = [
		{ destination: 'none', label: __('None'), onPress: answer('') },
		{ destination: 'media', label: __('Media File'), onPress: answer(imageUrl) },
		...(attachmentPageUrl
			? [
					{
						destination: 'attachment',
						label: __('Attachment Page'),
						onPress: answer(attachmentPageUrl),
					},
				]
			: []),
		{
			destination: 'custom',
			label: __('Custom URL'),
			onPress: () => navigate(blockSettingsScreens.linkPicker, { inputValue: customUrl }),
			value: customUrl,
			children: <Chevron />,
		},
	];
	return (
		<>
			<BottomSheet.NavBar>
				<BottomSheet.NavBar.BackButton onPress={goBack} />
				<BottomSheet.NavBar.Heading>{__('Link To')}</BottomSheet.NavBar.Heading>
			</BottomSheet.NavBar>
			<PanelBody>
				{options.map(({ destination, ...cell }) => (
					<BottomSheet.Cell
						key={destination}
						icon={check}
						iconStyle={destination === linkDestination ? styles.chosen : styles.other}
						accessibilityState={{ selected: destination === linkDestination }}
						leftAlign
						separatorType="leftMargin"
						{...cell}
					/>
				))}
			</PanelBody>
		</>
	);
}

const useStyles = createStyles((colors) => ({
	chosen: { color: colors.accent },
	// An invisible icon keeps the labels of all rows aligned.
	other: { opacity: 0 },
}));
