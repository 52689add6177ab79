// The icon keys that the server may send for a menu item, beside the renamed ones in `icon-map.ts`.
export const MENU_KEYS = `
mobile bag bag-2 bag-3 bag-4 box box-2 placeholder placeholder-food placeholder-food-2 user-plus
user-plus-3 gift gift-2 gift-3 gift-4 gift-card newspaper promo promo-2 user user-2 user-3 user-4 menu
share share-2 share-3 coins credit-card credit-card-2 credit-card-3 delivery-truck delivery-truck-2
delivery-truck-3 dinner dinner-2 dinner-3 dinner-4 like like-2 dislike fork fork-2 fork-3 fork-4 funds-3
funds-2 funds gear ribbon sent sent-2 smile tune email email-2 instagram haskarin comment-6 bag-5 share-5
share-6 my_vrennik share-4 home www chat delivery info-circle location-1 orders restaurant sale send social
star user-1 afisha comment-1 comment-15 credit-card-6 share-9 gift-11 add-user promo-3 gift-9
placeholder-food-4 user-plus-6 bag-7 comment-13 dinner-9 bag-9 comment-10 comment-9 credit-card-4
delivery-truck-1 dinner-6 email-4 gift-7 information-11 instagram-2 sent-4 user-plus-4 bag-10 comment-8
dinner-5 gift-6 information-1 placeholder-food-3 share-7 user-plus-1 bag-11 bag-12 box-6 coins-2 comment-7
_ion_mail-open-outline credit-card-1 new-trash work mail-3 camera-add gallery-add fork-7 funds-6 gear-2
gift-5 gift-1 gift-card-1 information-5 information-6 like-4 newspaper-2 placeholder-food-1 promo-1
ribbon-2 sent-5 share-8 shop-cart-1 smile-2 sync-2 user-6 user-7 writing-5 writing-1 fork-1 box-4 box-7
box-5 user-8 haskarin-1 funds-5 funds-4 fork-5 credit-card-7 box-3 user-9 comment-14 gift-10 share-1
share-10 writing-4 sent-3 sent-1 ribbon-1 newspaper-1 like-1 instagram-1 information-7 information-8
information-9 information-10 gift-card-2 gear-1 funds-1 email-1 email-3 dislike-1 delivery-truck-6
delivery-truck-7 delivery-truck-8 coins-1 box-1 bag-6 zurrow transaction_2 transaction_3 transaction_1 lock
history hello date download filter fire delete card time sync_new close ok exit repeat support burger_menu
back_2 back attach add search qr_2 qr_1 profile_settings cook_1 agreement agreement-2 www-1 security_pay_2
contacts catering social_whatsapp social_whatsapp-1 social_viber social_telegram social_spotify
social_share_2 social_ok social_like social_fb checklist send_mail mail_open invitation_2 commets_2
birthday birthday-2 ticket_2 ticket promokod bonus_spend bonus_gift bonus_bank messages_2_new bonus_game
afisha_3 afisha_2 reserved_2_new action_3 action_2 service kruasan food_tea food_pizza food_coffee3
food_coffee dinner_new catalogue beer gender director2 director control social_vk bot money2 likes_product
food_bread cake target_2 home_new cinema path favorits_product-2 close2 abonements social_like2 cocktail
metro favorits_product mobile-1 binoculars social_like3 beer2 time2 gamefication target_3 food_soup cake2
heart qr_3 location`
  .trim()
  .split(/\s+/);
