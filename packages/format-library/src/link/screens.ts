/** The names of the screens in the link's sheet. */
export const screens = { settings: 'linkSettings', picker: 'linkPicker' } as const;
