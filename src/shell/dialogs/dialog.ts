// Stands in until the real one lands.
export const closeDialog = () => {};
export const isDialogOpen = () => false;
