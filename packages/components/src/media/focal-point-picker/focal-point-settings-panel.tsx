import { useNavigation, useRoute } from '@react-navigation/native';
import type { RouteProp } from '@react-navigation/native';
import { __ } from '@veltrane/i18n';
import { useContext, useState } from 'react';

import { BottomSheetContext } from '../../sheet/bottom-sheet/context';
import { NavBar } from '../../sheet/nav-bar';
import { IMAGE_DEFAULT_FOCAL_POINT } from './focal-point';
import type { FocalPoint } from './focal-point';
import { FocalPointPicker } from './focal-point-picker';

/** The properties of the panel, which can also be the parameters of its route. */
export interface FocalPointSettings {
	focalPoint: FocalPoint;
	/** Called with the new focal point if the user applies it. */
	onFocalPointChange: (point: FocalPoint) => void;
	url: string;
}

/**
 * A screen of a sheet on which the user chooses a focal point, and applies or discards it. The parameters of
 * the route take precedence over the properties.
 */
export function FocalPointSettingsPanel(props: Partial<FocalPointSettings>) {
	const navigation = useNavigation();
	const { params } = useRoute<RouteProp<Record<string, Partial<FocalPointSettings>>>>();
	const settings = { ...props, ...params };
	const { focalPoint = IMAGE_DEFAULT_FOCAL_POINT, onFocalPointChange, url = '' } = settings;
	const { shouldEnableBottomSheetScroll } = useContext(BottomSheetContext);
	const [draft, setDraft] = useState(focalPoint);
	return (
		<>
			<NavBar>
				<NavBar.DismissButton onPress={navigation.goBack} />
				<NavBar.Heading>{__('Edit focal point')}</NavBar.Heading>
				<NavBar.ApplyButton
					onPress={() => {
						navigation.goBack();
						onFocalPointChange?.(draft);
					}}
				/>
			</NavBar>
			<FocalPointPicker
				url={url}
				focalPoint={draft}
				onChange={(change) => setDraft((point) => ({ ...point, ...change }))}
				shouldEnableBottomSheetScroll={shouldEnableBottomSheetScroll}
			/>
		</>
	);
}
