/** The pictures of check marks and radio buttons: true if ticked, false if not. Add new pictures here. */
const ticks: Partial<Record<string, boolean>> = {
  'assets:item_checked.png': true,
  'assets:check_normal.png': false,
  'assets:checked.png': true,
  'assets:uncheck.png': false,
  'assets:fly_checked.png': true,
  'assets:fly_uncheck.png': false,
  'assets:icon_fly_check.png': true,
  'assets:radio_check.png': true,
  'assets:radio_normal.png': false,
  'assets:redio_check_yes.png': true,
  'assets:redio_check_no.png': false,
  'assets:linkman_over_checked.png': true,
  'assets:linkman_over_unchecked.png': false,
  'assets:icon_delete_selected.png': true,
  'assets:icon_delete.png': false,
}

/**
 * Returns whether a picture shows a ticked check mark or radio button: true for "assets:checked.png", false for
 * "assets:uncheck.png", undefined for pictures that aren't in `ticks`. Use the result for `aria-pressed`, because
 * screen readers can't see the picture.
 */
export const isTicked = (picture: string | undefined): boolean | undefined => ticks[picture ?? '']
