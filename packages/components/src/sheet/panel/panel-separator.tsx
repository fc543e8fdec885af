import { View } from 'react-native';

import { createStyles } from '../../style';

/** Ends a section by covering the line under its last row. */
export const PanelSeparator = () => <View style={useStyles().cover} />;

const useStyles = createStyles((colors) => ({
	cover: { height: 2, marginTop: -2, backgroundColor: colors.surface },
}));
