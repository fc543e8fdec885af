/** The screens of the link's sheet. */
export const screens = { settings: 'linkSettings', picker: 'linkPicker' } as const;
